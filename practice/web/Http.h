#pragma once
#include <map>
#include <string>

namespace practice::web {

using Fields = std::map<std::string, std::string>;

struct Request {
    std::string method;
    std::string path;  // decoded, without the query
    Fields query;
    Fields headers;  // names in lower case
    std::string body;
    Fields form;  // of the body: url-encoded or multipart

    /// A field of the form, or else of the query; empty when there is none.
    const std::string& Field(const std::string& name) const;
};

struct Answer {
    int status = 200;
    std::string body;
    std::string type = "text/html; charset=utf-8";
    Fields headers = {};
};

std::string Decode(std::string_view text, bool plusIsBlank = true);  // %XX
Fields DecodeForm(std::string_view text);                            // a=1&b=2

/// Takes the first request from the front of what a client has sent. False: it isn't complete. Throws when it is none.
bool TakeRequest(std::string& received, Request& request);
/// The header says that the client waits to be asked for the body.
bool AwaitsContinue(const std::string& received);

std::string Write(const Answer& answer, std::size_t toldLength, bool withBody);

}
