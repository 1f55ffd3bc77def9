#pragma once
#include <cstddef>
#include <string>

namespace PvMobile {

class OrvelInitializer;

/// The common base of the network objects: a name, a line about itself, and a hash. It holds no data.
class OrvelObject {
public:
    virtual const char* GetClassName() const;
    virtual std::size_t PrintOut(char* buffer, std::size_t size) const;  // "Name[address]", cut to fit; its length
    virtual int Initialize(OrvelInitializer* initializer);               // a NetResult, as is the next
    virtual int Finalize();
    virtual int HashCode() const;
    virtual ~OrvelObject() = default;
};

/// Sets up an object in its own way.
class OrvelInitializer {
public:
    virtual ~OrvelInitializer() = default;
    virtual int Apply(OrvelObject& object) = 0;
};

}
