#pragma once

#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>

#include "engine/log.h"

// What has been made of assets and is still in use, by name, so that each is read only once. A missing or
// damaged one is logged once.
template <class T>
class NamedAssets {
public:
    explicit NamedAssets(std::string_view kind) : kind_(kind) {}

    // `read` answers null when there is nothing, or says in its error what is wrong.
    template <class Read>
    std::shared_ptr<T> Find(std::string_view name, Read read) {
        if (name.empty()) return nullptr;
        auto found = known_.find(name);
        if (found != known_.end())
            if (std::shared_ptr<T> inUse = found->second.lock()) return inUse;
        std::string error = "not in any loaded bundle";
        std::shared_ptr<T> made = read(error);
        if (made)
            known_[std::string(name)] = made;
        else if (missed_.emplace(name).second)
            Log::Warning(kind_, " ", name, ": ", error);
        return made;
    }

private:
    std::string_view kind_;
    std::map<std::string, std::weak_ptr<T>, std::less<>> known_;
    std::set<std::string> missed_;
};
