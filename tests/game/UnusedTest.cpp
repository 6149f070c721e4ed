#include <doctest/doctest.h>

#include <filesystem>
#include <map>
#include <regex>
#include <set>

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/Files.h"

namespace {
// A file that begins like this tells readers at once that the game doesn't use it.
bool IsMarkedUnused(const std::string& text) {
    return text.starts_with("// No scene of the game ");
}

void CollectComponents(const Json& json, std::set<std::string>& found) {
    for (const auto& member : json.Members()) {
        if (member.key == "components")
            for (const auto& component : member.value.Members())
                if (!component.value.IsNull())
                    found.insert(component.key.substr(0, component.key.find(' ')));
        CollectComponents(member.value, found);
    }
}

std::set<std::string> ComponentsInContent() {
    std::set<std::string> created;
    for (const char* folder : {"templates", "scenes"})
        for (const std::string& name : Content::Names(folder))
            if (!IsMarkedUnused(ReadFile(*Content::FindFile(folder, name)).value()))
                CollectComponents(*Content::Read(folder, name), created);
    return created;
}
}  // namespace

TEST_CASE("A component that nothing creates says so in the first line of its file") {
    std::set<std::string> created = ComponentsInContent();
    std::map<std::string, bool> markedUnused;  // by class: whether its file is marked as unused
    const std::regex declares(R"(\nclass (\w+) : )");
    const std::regex adds(R"((?:Add|New|Keep|GetOrAdd|Special)<(?:class |::)*(\w+)>)");
    auto forEach = [](const std::string& text, const std::regex& pattern, auto step) {
        for (std::sregex_iterator found(text.begin(), text.end(), pattern), end; found != end;
             ++found)
            step((*found)[1]);
    };
    for (auto& entry :
         std::filesystem::recursive_directory_iterator(Content::Folder() + "/../game")) {
        if (!entry.is_regular_file()) continue;
        std::string text = ReadFile(entry.path().string()).value();
        forEach(text, declares,
                [&](const std::string& name) { markedUnused[name] = IsMarkedUnused(text); });
        if (!IsMarkedUnused(text))
            forEach(text, adds, [&](const std::string& name) { created.insert(name); });
    }
    std::set<std::string_view> bases;
    for (const ClassInfo* info : AllClasses()) bases.insert(info->baseName);
    for (auto& [name, isMarked] : markedUnused) {
        const ClassInfo* info = FindClass(name);
        if (!info || !info->create || !info->Is("Component") || bases.contains(name)) continue;
        CAPTURE(name);
        CHECK(created.contains(name) != isMarked);
    }
}
