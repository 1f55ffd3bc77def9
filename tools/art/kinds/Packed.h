#pragma once
#include "paint/Canvas.h"

/// The pictures of several rows in one.
struct Packed {
    explicit Packed(const std::vector<Row>& rows);

    std::vector<Box> places;  // in the order of the rows
    std::string png;
};
