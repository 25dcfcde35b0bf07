#pragma once

#include <map>
#include <string>

// The entries of a bundle's archive, by their path in it.
using BundleEntries = std::map<std::string, std::string>;

// The same entries always give the same bytes.
std::string WriteArchive(const BundleEntries& entries);
// Of an archive that was written here; throws std::runtime_error for any other.
BundleEntries ReadArchive(const std::string& bytes);
