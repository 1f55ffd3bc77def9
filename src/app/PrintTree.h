#pragma once
#include <boost/property_tree/ptree_fwd.hpp>

namespace PvMobile {

/// Prints a property tree to the standard output, with one indented line for each key.
void print_tree(const boost::property_tree::ptree& tree, int depth = 0);

}
