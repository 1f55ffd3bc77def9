#pragma once

namespace Velkor {

class FieldVisitor;

/// A record without fields, as in "this list has no trailer".
struct EmptyType {
    void Fields(FieldVisitor&) {}
};

}
