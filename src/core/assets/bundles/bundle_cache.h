#pragma once

#include <string>
#include <string_view>

struct BundleManifest;

// Downloaded bundles on the device, one file per bundle and hash. What does not fit its hash (half
// written, damaged) counts as absent.
namespace BundleCache {

// Names and hashes come from a server: only these forms ever become part of a path.
bool IsBundleName(std::string_view name);
bool IsHash(std::string_view hash);
// The hash of a bundle's bytes: 128 bits as 32 hexadecimal digits.
std::string HashOf(std::string_view bytes);

std::string PathOf(std::string_view name, std::string_view hash);
// False when the device could not take it.
bool Store(std::string_view name, std::string_view hash, std::string_view bytes);
// Removes every version of one bundle.
void Remove(std::string_view name);
// Removes all that is no bundle of the server's any more, or an older version.
void KeepOnly(const BundleManifest& offered);

}  // namespace BundleCache
