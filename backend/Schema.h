#pragma once

#include "backend/Database.h"

namespace backend {

/// Makes the tables of a new database, or brings those of an older one up to date with all its players. Call it in a
/// transaction. Throws for a database that a newer version has written.
void prepareSchema(Database& database);

/// 32 random hex digits.
std::string newSecret();

} // namespace backend
