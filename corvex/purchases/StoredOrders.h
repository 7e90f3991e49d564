#pragma once

#include "base/Value.h"

namespace device {
class Folder;
}

namespace corvex {

using namespace base;

// The orders of purchases whose goods may not have arrived: a record of orders by their transaction ids, in the file
// "purchases". Each id and each order's JSON stand behind their lengths, two bytes each.

/// No file holds no orders. What cannot be read of a damaged one is left out.
Value readStoredOrders(const device::Folder& documents);
/// Throws when they cannot be written; then the old ones are still there.
void writeStoredOrders(device::Folder& documents, const Value& orders);

} // namespace corvex
