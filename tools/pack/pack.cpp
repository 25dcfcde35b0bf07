/*
 * Turns a checked plan into archives on disk and builds only the bundles that changed. Run gathers
 * the faults of layouts, tables and packaged.json and stops there if it has any. Then Pack runs on
 * all cores, one bundle per call, after which a single thread writes the manifests, the
 * application's copies and the state for the next run, and removes old files last. The packing
 * threads share result_, guarded by mutex_.
 */
#include "tools/pack/pack.h"

#include <atomic>
#include <mutex>
#include <set>
#include <thread>

#include "data/tables/static_tables.h"
#include "engine/assets/manifest.h"
#include "engine/files/ciphers.h"
#include "engine/files/files.h"
#include "engine/record/json.h"
#include "tools/check/tables.h"
#include "tools/pack/build.h"
#include "tools/pack/json_file.h"
#include "tools/pack/layouts.h"

namespace fs = std::filesystem;

namespace {

// Names the server's folder and the manifest, both there and in packaged/. No bundle can take this
// name, since the plan allows only lower case.
constexpr char PLATFORM[] = "Android";
constexpr size_t HASH_DIGITS = 32;  // 128 bits

// What ships inside the application. Bundles named in `older` are packed there in an earlier version, as
// in an application that has been in the store for a while.
struct Packaged {
    std::vector<std::string> bundles;
    std::vector<std::string> older;
    FIELDS(Packaged, bundles, older)
};

// What the last run left behind: of each bundle, what it was made from and the hash of its file.
struct PackedBundle {
    std::string key;
    std::string hash;
    FIELDS(PackedBundle, key, hash)
};
using PackedBundles = OrderedMap<std::string, PackedBundle>;

void Write(const fs::path& path, const std::string& bytes) {
    // Equal bytes leave the file untouched. A missing file compares unequal even to empty bytes,
    // so it is still written.
    if (ReadWholeFile(path.string()) == bytes) return;
    std::string error;
    if (!WriteWholeFile(path.string(), bytes, &error)) throw std::runtime_error(path.string() + ": " + error);
}

// Removes every file below a folder that is not among these.
void KeepOnly(const fs::path& folder, const std::set<std::string>& files) {
    for (const fs::path& file : ListFiles(folder))
        if (!files.contains(file.lexically_relative(folder).generic_string())) fs::remove(file);
}

// Runs `work(0)` to `work(count - 1)` on all cores.
template <class F>
void OnAllCores(size_t count, F work) {
    // Each thread takes the next free index until `count` is reached, so one slow item does not
    // hold up the rest. The threads are joined when the vector is destroyed, which happens before
    // `next` goes because `next` is declared first.
    std::atomic<size_t> next = 0;
    std::vector<std::jthread> threads;
    // hardware_concurrency may answer 0, hence at least one thread.
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
        threads.emplace_back([&] {
            // An exception that left `work` here would end the program, so `work` has to catch its
            // own.
            for (size_t index; (index = next++) < count;) work(index);
        });
}

class Packing {
public:
    Packing(const fs::path& content, const fs::path& out)
        : content_(content),
          server_(out / "server" / PLATFORM),
          packaged_(out / "packaged"),
          kept_(out / "kept"),
          state_(out / "packed.json"),
          builder_(content, kept_) {
        // Without a state file every bundle counts as changed.
        ReadJson(ReadWholeFile(state_.string()).value_or("{}"), last_);
    }

    PackResult Run() {
        ContentPlan plan = ReadPlan(content_);
        // This also adds the baked grounds and the needs to the plan, so it has to come before
        // anything is packed.
        result_.faults = CheckLayouts(plan);
        StaticTables tables;
        for (std::string& fault : CheckTables(plan, tables)) result_.faults.push_back(std::move(fault));
        Packaged packaged;
        try {
            packaged = ReadPackaged(plan);
        } catch (const ContentFault& fault) {
            result_.faults.push_back(fault.what());
        }
        if (!result_.faults.empty()) return result_;

        std::vector<std::string> names;
        for (const auto& [name, bundle] : plan.bundles) names.push_back(name);
        std::vector<PackedBundle> packed(names.size());
        // Each call writes only its own slot, which needs no lock and keeps the order of the
        // names, whichever thread is done first.
        OnAllCores(names.size(), [&](size_t i) { packed[i] = Pack(plan, names[i]); });
        if (!result_.faults.empty()) return result_;

        PackedBundles now;
        BundleManifest manifest;
        for (size_t i = 0; i < names.size(); ++i) {
            now[names[i]] = packed[i];
            manifest.bundles[names[i]] = {packed[i].hash, plan.bundles[names[i]].needs};
        }
        const std::string text = WriteJson(manifest);
        Write(server_ / PLATFORM, text);
        // The manifest holds the hash and the needs of each bundle, so the version drawn from it
        // follows a change in either.
        Write(server_ / "version.txt", Sha256(text).substr(0, 8));
        Package(packaged, manifest);
        // A run that fails before this point leaves the old keys, and the next one packs the
        // changed bundles again.
        Write(state_, WriteJson(now, JsonStyle::Indented));
        Tidy(plan);
        result_.bundles = int(names.size());
        return result_;
    }

private:
    PackedBundle Pack(const ContentPlan& plan, const std::string& name) {
        try {
            const std::vector<ContentAsset>& assets = plan.bundles.at(name).assets;
            // The key joins the builder's version with a key for each asset in order, so an asset
            // added or dropped changes it too.
            std::string key = builder_.Version();
            for (const ContentAsset& asset : assets) key += builder_.Key(asset, plan.texts.at(asset.source));
            PackedBundle bundle{Sha256(key), ""};
            const PackedBundle* last = last_.Get(name);
            // The file is looked for as well, since an archive that was deleted has to be made
            // again even if its key still fits.
            if (last && last->key == bundle.key && fs::exists(server_ / name)) return *last;

            BundleEntries entries;
            std::set<std::string> done;  // a file of textures gives all of them at once
            for (const ContentAsset& asset : assets)
                if (done.insert(asset.source).second)
                    entries.merge(builder_.Build(asset, plan.texts.at(asset.source)));
            const std::string archive = WriteArchive(entries);
            bundle.hash = Sha256(archive).substr(0, HASH_DIGITS);
            Write(server_ / name, archive);
            // Only the shared result needs the lock. A bundle that was built counts as packed even
            // when its archive came out the same as before.
            std::lock_guard lock(mutex_);
            ++result_.packed;
            return bundle;
        } catch (const std::exception& fault) {
            std::lock_guard lock(mutex_);
            result_.faults.push_back(fault.what());
            // This empty entry goes no further, because Run stops when there are faults.
            return {};
        }
    }

    // What the content no longer has, or has in another version.
    void Tidy(const ContentPlan& plan) {
        std::set<std::string> bundles{PLATFORM, "version.txt"}, kept;
        for (const auto& [name, bundle] : plan.bundles) {
            bundles.insert(name);
            // Files in kept/ go by the key of their asset, so those whose key no longer occurs are
            // removed.
            for (const ContentAsset& asset : bundle.assets)
                kept.insert(builder_.Key(asset, plan.texts.at(asset.source)));
        }
        KeepOnly(server_, bundles);
        KeepOnly(kept_, kept);
    }

    Packaged ReadPackaged(const ContentPlan& plan) const {
        constexpr char FILE[] = "packaged.json";
        const std::optional<std::string> text = ReadWholeFile((content_ / FILE).string());
        if (!text) throw ContentFault(FILE, 0, "nothing says which bundles ship inside the application");
        const auto packaged = ReadJsonFile<Packaged>(FILE, *text);
        if (packaged.bundles.empty()) throw ContentFault(FILE, 1, "no bundle ships inside the application");
        // Package looks up the shipped bundles in the manifest without a check, so an unknown name
        // has to be caught here.
        for (const auto* list : {&packaged.bundles, &packaged.older})
            for (const std::string& name : *list)
                if (!plan.bundles.contains(name))
                    throw ContentFault(FILE, LineOfKey(*text, name), "there is no bundle \"" + name + "\"");
        return packaged;
    }

    void Package(const Packaged& packaged, const BundleManifest& manifest) {
        std::set<std::string> names(packaged.bundles.begin(), packaged.bundles.end());
        for (const std::string& name : packaged.bundles) {
            // The needs already include the indirect ones, so one level is enough.
            const std::vector<std::string>& needs = manifest.bundles.Get(name)->needs;
            names.insert(needs.begin(), needs.end());
        }
        BundleManifest own;
        for (const auto& [name, bundle] : manifest.bundles) {
            if (!names.contains(name)) continue;
            // Read back from disk, since an unchanged bundle was not built in this run.
            std::string archive = ReadWholeFile((server_ / name).string()).value_or("");
            BundleVersion version = bundle;
            if (std::count(packaged.older.begin(), packaged.older.end(), name)) {
                BundleEntries entries = ReadArchive(archive);
                // The extra entry alters the archive and with it the hash, which then differs from
                // the one in the server's manifest.
                entries["texts/older"] = "";
                archive = WriteArchive(entries);
                version.hash = Sha256(archive).substr(0, HASH_DIGITS);
            }
            Write(packaged_ / name, archive);
            own.bundles[name] = version;
        }
        Write(packaged_ / PLATFORM, WriteJson(own));
        names.insert(PLATFORM);
        KeepOnly(packaged_, names);
    }

    fs::path content_;
    fs::path server_;
    fs::path packaged_;
    // Has to stay before builder_, which is constructed with it: members are initialised in the
    // order of their declaration.
    fs::path kept_;
    fs::path state_;
    AssetBuilder builder_;
    PackedBundles last_;
    PackResult result_;
    std::mutex mutex_;
};

}  // namespace

PackResult PackContent(const fs::path& content, const fs::path& out) {
    return Packing(content, out).Run();
}
