/*
 * Walks a property tree depth first and prints each key with its value before the keys below it.
 * The root's own value isn't printed.
 */
#include "app/PrintTree.h"

#define BOOST_NO_CXX98_FUNCTION_BASE  // the phones' standard library no longer has `std::unary_function`
#include <boost/property_tree/ptree.hpp>
#include <iostream>

#include "app/text/Common.h"

namespace PvMobile {

void print_tree(const boost::property_tree::ptree& tree, int depth) {
    for (const auto& [key, child] : tree) {
        // Two spaces for each level: depth 2 gives four. `depth` must not be negative, as the cast
        // would make it huge.
        std::cout << std::string(static_cast<std::size_t>(depth) * 2, ' ') << q(key) << " : " << q(child.data()) << '\n';
        print_tree(child, depth + 1);
    }
}

}
