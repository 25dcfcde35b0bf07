/*
 * Reads choreographies from JSON and finds them by name in the loaded bundles. Read turns the
 * names of moves into values once, so that posing a figure compares no move names.
 */
#include "engine/stage/model/choreography.h"

#include "engine/assets/loaded_bundles.h"
#include "engine/assets/named_assets.h"
#include "engine/record/json.h"

// If a state is listed twice, the first entry counts.
const StateMove* Choreography::MoveFor(std::string_view state) const {
    for (const StateMove& each : moves)
        if (each.state == state) return &each;
    return nullptr;
}

std::shared_ptr<const Choreography> Choreography::Read(std::string_view json, std::string* error) {
    auto read = std::make_shared<Choreography>();
    if (!ReadJson(json, *read, error)) return nullptr;
    for (StateMove& each : read->moves)
        for (const auto& [name, kind] :
             {std::pair(&each.move, &each.kind), {&each.prelude, &each.preludeKind}}) {
            const auto known = EnumValue<Move>(*name);
            if (known) *kind = *known;
            // An empty name is allowed and leaves the kind at Still. A name that is no Move
            // refuses the whole choreography.
            if (known || name->empty()) continue;
            if (error) *error = "no such move: " + *name;
            return nullptr;
        }
    return read;
}

std::shared_ptr<const Choreography> Choreography::Named(std::string_view name) {
    static NamedAssets<const Choreography> known("Choreography");
    return known.Find(name, [&](std::string& error) -> std::shared_ptr<const Choreography> {
        BundleRef bundle = LoadedBundles::Holding(BundlePart::Text, name);
        auto text = bundle ? bundle->ReadText(name) : std::nullopt;
        return text ? Read(*text, &error) : nullptr;
    });
}
