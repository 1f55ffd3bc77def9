#pragma once

namespace Velkor {

class FieldVisitor;

/// A record without fields, for templates that need some record.
struct EmptyType {
    void Fields(FieldVisitor&) {}
};

}
