#pragma once
#include "paint/Canvas.h"

/// One picture that contains the pictures of several rows.
struct Packed {
    explicit Packed(const std::vector<Row>& rows);

    std::vector<Box> places;  // where each row's picture is, in the order of the rows
    std::string png;
};
