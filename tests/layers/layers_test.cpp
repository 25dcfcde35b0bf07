// What no compiler checks: the folders of src/ are layers, and what is linked or compiled together shares one
// set of names.
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <regex>
#include <set>
#include <string>
#include <vector>

namespace {

namespace fs = std::filesystem;

// From the lowest to the highest. Folders on one line may use each other. Where the rooms of a layer are
// named, its own name stands for the files beside them.
const std::vector<std::vector<std::string>> LAYERS = {
    {"engine"},
    {"engine/text"},
    {"engine/record"},
    {"engine/files"},
    {"engine/time"},
    {"engine/scene"},
    {"engine/layout"},
    {"engine/sound"},
    {"engine/draw"},
    {"engine/assets"},
    {"engine/web"},
    {"engine/service"},
    {"engine/tween"},
    {"engine/toolkit"},
    {"engine/stage"},
    {"core/texts"},
    {"core/files"},
    {"core/start"},
    {"core", "core/assets", "core/sleep"},
    {"core/global"},
    {"core/sound"},
    {"core/log"},
    {"core/util"},
    {"signals"},
    {"net"},
    {"data/skills"},
    {"data/tables"},
    {"data/battle"},
    {"data/stats"},
    {"data/texts"},
    {"data/model"},
    {"data/arena"},
    {"data/csv"},
    {"data/growth"},
    {"data/looks"},
    {"missions"},
    {"battle"},
    {"ui/pieces"},
    {"ui"},
    {"ui/notices"},
    {"ui/menu"},
    {"ui/popup"},
    {"ui/sorting"},
    {"ui/items"},
    {"ui/pets"},
    {"ui/species"},
    {"ui/shop"},
    {"ui/options"},
    {"ui/topbar"},
    {"screens/battlescene", "screens/roster", "screens/travel"},
    {"screens/title", "screens/world", "screens/arena", "screens/growth", "screens/craft", "screens/guild",
     "screens/devtools", "screens/guide"},
    {"handlers"},
    {"app"},
};

// The longest listed folder that starts the path decides. "engine/text/a.h" matches both "engine"
// and "engine/text" and gets layer 1, while "engine/a.h" gets 0. Without this, the order of the
// table would decide.
int LayerOf(const std::string& path) {
    int found = -1;
    size_t longest = 0;
    for (size_t layer = 0; layer < LAYERS.size(); ++layer)
        for (const std::string& folder : LAYERS[layer])
            if (folder.size() > longest && path.starts_with(folder + "/")) {
                // The slash in the test above keeps "engine" from matching a folder whose name
                // merely begins with it, such as "engineering/".
                found = static_cast<int>(layer);
                longest = folder.size();
            }
    // Still -1 if no folder fits, as for "screens/a.h": the table lists folders under screens, but
    // not screens itself.
    return found;
}

// Answers what is wrong with one include, or an empty text.
std::string Fault(const std::string& file, const std::string& included) {
    // Both paths must be relative to src/, since they are compared with the folders as the table
    // writes them.
    int from = LayerOf(file);
    int to = LayerOf(included);
    // Asked first, so a new folder under src/ fails the test until it gets its place in LAYERS.
    if (from < 0) return file + " stands in no known layer";
    // Equal numbers pass, which is how the folders of one line may include each other. An include
    // from no known layer has -1 and passes too.
    if (to > from) return file + " includes " + included + " from a layer above";
    return "";
}

}  // namespace

TEST(Layers, NoFileIncludesALayerAboveItsOwn) {
    // Two invented paths try the rule in both directions, so a Fault that always answers with an
    // empty text could not pass unnoticed.
    EXPECT_NE(Fault("core/a.h", "ui/b.h"), "") << "the rule itself must catch an arrow that points up";
    EXPECT_EQ(Fault("ui/b.h", "core/a.h"), "");

    const fs::path root = fs::path(SOURCE_DIR) / "src";
    // Only the form with quotation marks is caught; names in angle brackets are left out, and so
    // is a line that starts with a comment sign.
    const std::regex include("^\\s*#\\s*include\\s+\"([^\"]+)\"");
    for (const auto& entry : fs::recursive_directory_iterator(root)) {
        if (!entry.is_regular_file()) continue;
        // Made relative to src/, so that it starts with the folder of its layer, just as the
        // included names do.
        const std::string file = fs::relative(entry.path(), root).string();
        std::ifstream text(entry.path());
        std::smatch match;
        for (std::string line; std::getline(text, line);)
            if (std::regex_search(line, match, include)) {
                // The match points into the line, so it is used before the next one is read. Each
                // bad include is a failure of its own and the walk goes on.
                EXPECT_EQ(Fault(file, match[1]), "");
            }
    }
}

namespace {

struct Names {
    // A list and not a set: a type that one file defines twice must show up twice.
    std::vector<std::string> types;              // for the whole program
    // The line is kept so that the test of rooms can tell a repeated alias from a real clash.
    std::map<std::string, std::string> unnamed;  // what stands in unnamed namespaces, with its line
};

// All with their namespaces.
Names NamesIn(std::istream& text) {
    // The code is laid out by clang-format: what stands in no class begins its line.
    static const std::regex type("^(?:class|struct|enum class|enum) (\\w+)(?: final)?(?: :.*| \\{.*)?$");
    // An unnamed namespace leaves the group empty, and that empty text marks it in the stack of
    // spaces below. "namespace a::b {" is a single entry, as a single brace closes it.
    static const std::regex space("^namespace (?:([\\w:]+) )?\\{$");
    // Takes the word before the first bracket, brace, "=" or ";": C from "float C[] = {" and D
    // from "std::map<int, A>& D(int e) {". A call such as TEST(...) has no word before its name
    // and does not match.
    static const std::regex other("^(?!template|namespace|using [^=]*;)\\w[^({=;[]*[ *&:](\\w+) ?[({=;[].*$");
    Names names;
    std::vector<std::string> spaces;
    for (std::string line, before; std::getline(text, line); before = line) {
        std::smatch match;
        // That of a single line ends without a word.
        const bool endsShortOne = line == "}" && before.ends_with(';') && before[0] != ' ';
        // One empty entry anywhere in the stack is enough, so a named namespace within an unnamed
        // one counts as unnamed as well.
        const bool isUnnamed = std::ranges::count(spaces, "") > 0;
        if (std::regex_match(line, match, space))
            spaces.push_back(match[1]);
        else if ((endsShortOne || line.starts_with("}  // namespace")) && !spaces.empty())
            spaces.pop_back();
        else if (std::regex_match(line, match, type) || (isUnnamed && std::regex_match(line, match, other))) {
            // With "N" on the stack, A becomes "N::A"; with an unnamed namespace there, B becomes
            // "::B".
            std::string name;
            for (const std::string& each : spaces) name += each + "::";
            name += match[1];
            // Types in unnamed namespaces belong to their own file and stay out of the list for
            // the whole program. The map keeps the first line of a name, so overloads within one
            // file are no clash.
            isUnnamed ? void(names.unnamed.emplace(name, line)) : names.types.push_back(name);
        }
    }
    return names;
}

// Hands over each .h and .cpp file below the folder, with its path from SOURCE_DIR and a stream at
// its start. The path is a temporary, so a visitor that wants to keep it must copy it.
template <class Visit>
void ForEachSource(const fs::path& folder, Visit visit) {
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
        if (entry.path().extension() != ".h" && entry.path().extension() != ".cpp") continue;
        std::ifstream text(entry.path());
        visit(fs::relative(entry.path(), SOURCE_DIR), text);
    }
}

}  // namespace

// The linker takes either of two types of one name for both, and memory is overwritten far from there.
TEST(Names, OfTypesAreUniqueInWhatIsLinkedTogether) {
    // B must be missing from the answer because it is unnamed, and the second A must not clash
    // with the first because it stands in N.
    std::istringstream sample(
        "class A {\nnamespace {\nclass B {\n}  // namespace\nnamespace N {\nstruct A : B {");
    EXPECT_EQ(NamesIn(sample).types, (std::vector<std::string>{"A", "N::A"}));

    std::map<std::string, fs::path> places;  // of the programs' common types
    // Takes the map as a parameter, so that it can fill the common one and the copies made for
    // each test program.
    auto enter = [](auto& known, const fs::path& folder) {
        ForEachSource(folder, [&known](const fs::path& file, std::istream& text) {
            for (const std::string& type : NamesIn(text).types) {
                // If the name is known, emplace changes nothing and answers with the earlier
                // entry, which the message then names.
                const auto [other, isNew] = known.emplace(type, file);
                EXPECT_TRUE(isNew) << type << " stands in " << other->second << " and " << file;
            }
        });
    };
    const fs::path root = SOURCE_DIR;
    for (const char* folder : {"src", "sandbox", "tools", "tests/support"}) enter(places, root / folder);
    // Each folder under tests/ counts as a program with names of its own. "support" is already
    // among the common places; entered again, each of its types would clash with itself.
    for (const auto& program : fs::directory_iterator(root / "tests"))
        if (program.is_directory() && program.path().filename() != "support") {
            // A copy for each program: two of them may use the same name, but neither may repeat
            // one of the common types.
            auto own = places;
            enter(own, program.path());
        }
}

// A room is compiled as one piece (cmake/pieces.cmake), so its unnamed namespaces are one.
TEST(Names, InUnnamedNamespacesAreUniqueInTheirRoom) {
    // The first line stands outside the namespace and the last is indented, so neither may yield a
    // name.
    std::istringstream sample(
        "int a = 1;\nnamespace {\nusing B = N::B;\nfloat C[] = {\nstd::map<int, A>& D(int e) {\n    F();");
    std::vector<std::string> found;
    for (const auto& [name, line] : NamesIn(sample).unnamed) found.push_back(name);
    EXPECT_EQ(found, (std::vector<std::string>{"::B", "::C", "::D"}));

    struct Place {
        fs::path file;
        std::string line;
    };
    std::map<std::string, Place> places;
    for (const char* folder : {"src", "sandbox", "tools", "tests"})
        ForEachSource(fs::path(SOURCE_DIR) / folder, [&](const fs::path& file, std::istream& text) {
            const std::string folder = file.parent_path();
            std::smatch room;
            // The room is at most three folders deep: "src/ui/shop/a/b.cpp" and
            // "src/ui/shop/c.cpp" share "src/ui/shop", while "tests/missions/a.cpp" belongs to
            // "tests/missions".
            std::regex_search(folder, room, std::regex("^[^/]+(/[^/]+){0,2}"));
            for (const auto& [name, line] : NamesIn(text).unnamed) {
                const auto [other, isNew] = places.emplace(room.str() + " " + name, Place{file, line});
                // C++ lets the same alias be declared again in one scope, so the same line in two
                // files is no clash. With another type behind the name it is one.
                const bool isSameAlias = line.starts_with("using ") && line == other->second.line;
                EXPECT_TRUE(isNew || isSameAlias)
                    << name << " stands in " << other->second.file << " and " << file;
            }
        });
}

namespace {

// Private data members of the classes themselves that neither FIELDS name nor "_" ends.
std::vector<std::string> MisspeltIn(std::istream& text) {
    // Here, too, the layout helps: what a class itself declares is indented by four.
    static const std::regex part("(class|struct|public|protected|private)\\b[^;]*"), word("\\w+");
    // What may hold commas or semicolons that separate no members: template arguments,
    // initialisers in braces, array bounds and comments.
    static const std::regex aside("<[^<>]*>|\\{[^{}]*\\}|\\[[^\\]]*\\]|//.*");
    // No "(" may come before the first "=" or ";", which leaves out functions such as "int C(int d
    // = 0);".
    static const std::regex data(
        "    (?!(static|using|friend|struct|class|enum)\\b|.*\\boperator\\b)[^(=]*[=;].*");
    static const std::regex member("(\\w+) *(=[^,;]*)?[,;]");
    std::vector<std::string> members, found;
    std::set<std::string> fields;
    bool isPrivate = false, isFields = false;
    for (std::string line; std::getline(text, line);) {
        std::smatch match;
        // Exactly four spaces. Members of a nested type stand deeper and are passed over.
        const bool begins = line.starts_with("    ") && line[4] != ' ';
        // Lines that are indented deeper leave the flag as it is, so a FIELDS list may run over
        // several lines.
        if (begins) isFields = line.starts_with("    FIELDS");
        // Judged only at the end of the class, because FIELDS may come after the members that it
        // names.
        if (line.starts_with("}")) {
            for (const std::string& name : members)
                if (!name.ends_with('_') && !fields.contains(name)) found.push_back(name);
            members.clear();
            fields.clear();
            isPrivate = isFields = false;
        } else if (std::regex_match(line, match, part)) {
            // A class starts out private and a struct public, until a label says otherwise.
            isPrivate = match[1] == "class" || match[1] == "private";
            isFields = false;
        } else if (isFields) {
            // This also takes in the word FIELDS and the name of the class, which does no harm
            // unless a member is called the same.
            fields.insert(std::sregex_token_iterator(line.begin(), line.end(), word), {});
        } else if (begins && isPrivate) {
            // In "int a = F(1);" the "=" comes before the bracket, so it is data; a bracket that
            // comes first means a function.
            const bool isData = line.find('(') == line.npos || line.find('=') < line.find('(');
            // A declaration that ends in a comma goes on in the next line: "int n_ = 0," and "o =
            // 0;" become one, and both names are found.
            for (std::string rest; isData && line.ends_with(',') && std::getline(text, rest);) line += rest;
            // Only the innermost pair goes in one pass, so it repeats until nothing changes:
            // "std::map<int, std::vector<int>> m;" needs two passes to become "std::map m;".
            for (std::string before; before != line;) line = std::regex_replace(before = line, aside, "");
            if (std::regex_match(line, data))
                members.insert(members.end(), std::sregex_token_iterator(line.begin(), line.end(), member, 1),
                               {});
        }
    }
    return found;
}

}  // namespace

TEST(Names, OfPrivateMembersEndInAnUnderscore) {
    std::istringstream sample(
        "class A : B {\n    int C(int d = 0);\n    struct E {\n        int f;\n    };\n    static int g;\n"
        "    std::map<int, int> h, i_ = {}, j = 1, k;\n    int n_ = 0,\n        o = 0;\n    FIELDS(A, l,\n   "
        "        k)\n"
        "public:\n    int m;\n};");
    // i_ and n_ end as they should, FIELDS names k, f is nested, g is static and m is public. That
    // leaves h, j and o.
    EXPECT_EQ(MisspeltIn(sample), (std::vector<std::string>{"h", "j", "o"}));

    for (const char* folder : {"src", "sandbox", "tools", "tests"})
        ForEachSource(fs::path(SOURCE_DIR) / folder, [](const fs::path& file, std::istream& text) {
            for (const std::string& name : MisspeltIn(text)) ADD_FAILURE() << name << " in " << file;
        });
}
