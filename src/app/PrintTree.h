#pragma once
#include <boost/property_tree/ptree_fwd.hpp>

namespace PvMobile {

/// Shows a property tree on the standard output: one indented line a key.
void print_tree(const boost::property_tree::ptree& tree, int depth = 0);

}
