#pragma once
#include <cstddef>
#include <string>

namespace PvMobile {

class OrvelInitializer;

/// The common base of the network objects: a name, a line about itself, and a hash. It holds no data.
class OrvelObject {
public:
    virtual const char* GetClassName() const;
    virtual std::size_t PrintOut(char* buffer, std::size_t size) const;  // writes "Name[address]", cut to fit; returns its length
    virtual int Initialize(OrvelInitializer* initializer);               // returns a NetResult
    virtual int Finalize();                                              // returns a NetResult
    virtual int HashCode() const;
    virtual ~OrvelObject() = default;
};

/// Does additional work when an object is initialized. No class implements it.
class OrvelInitializer {
public:
    virtual ~OrvelInitializer() = default;
    virtual int Apply(OrvelObject& object) = 0;
};

}
