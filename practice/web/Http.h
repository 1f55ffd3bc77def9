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
    Fields form;  // fields of a URL-encoded or multipart body

    /// A field of the form, or else of the query; empty when there is none.
    const std::string& Field(const std::string& name) const;
};

struct Answer {
    int status = 200;
    std::string body;
    std::string type = "text/html; charset=utf-8";
    Fields headers = {};
};

std::string Decode(std::string_view text, bool plusIsBlank = true);  // decodes %XX
Fields DecodeForm(std::string_view text);                            // decodes a=1&b=2

/// Removes the first request from the received bytes. Returns false if it isn't complete yet. Throws if the bytes aren't an HTTP request.
bool TakeRequest(std::string& received, Request& request);
/// True if the client has only sent the header, and waits for "100 Continue" before it sends the body.
bool AwaitsContinue(const std::string& received);

std::string Write(const Answer& answer, std::size_t toldLength, bool withBody);

}
