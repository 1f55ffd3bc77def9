#pragma once

namespace Velkor {

class FieldVisitor;

/// A record without fields, for example for lists that no other data follows.
struct EmptyType {
    void Fields(FieldVisitor&) {}
};

}
