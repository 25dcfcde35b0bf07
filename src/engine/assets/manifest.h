#pragma once

#include <string>
#include <vector>

#include "engine/record/fields.h"
#include "engine/record/ordered_map.h"

// One version of a bundle: the hash of its file (128 bits as 32 lower-case hexadecimal digits) and the
// bundles that must be loaded before it, indirect ones included, in loading order.
struct BundleVersion {
    std::string hash;
    std::vector<std::string> needs;
    FIELDS(BundleVersion, hash, needs)
};

// What a server or an application offers: every bundle by name. Stored as JSON.
struct BundleManifest {
    OrderedMap<std::string, BundleVersion> bundles;
    FIELDS(BundleManifest, bundles)
};
