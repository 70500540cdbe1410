#pragma once

#include "net/brolt/CachePaths.h"

namespace vellicor::net {

// Converts the JSON meta and coordinator files of an earlier version, once. A marker file says that it was done.
void MigrateToBinary(const CachePaths& paths);

}  // namespace vellicor::net
