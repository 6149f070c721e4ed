#include "engine/Content.h"

#include <algorithm>
#include <filesystem>
#include <map>

#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/TemplateCopier.h"

namespace fs = std::filesystem;

void ContentReport::Check(bool isFine, std::string_view message) {
    if (!isFine) Fail(std::string(message));
}

void ContentReport::Tell() const {
    for (const std::string& error : errors) Content::Complain(error);
}

void ContentReader::Wants(const Json& at, std::string_view wanted) {
    std::string place = at.Place();
    std::string has = at.IsText() ? Text('"', at.Text(), '"') : std::string(at.KindName());
    Fail(Text(place, place.empty() ? "" : ": ", key, " wants ", wanted, ", has ", has));
}

// content/ stands beside the sources or the program, or in one of the folders above it.
static std::string FindFolder() {
    std::error_code ignored;
    for (fs::path start :
         {fs::read_symlink("/proc/self/exe", ignored).parent_path(), fs::current_path(ignored)})
        for (fs::path at = start; at.has_relative_path(); at = at.parent_path())
            if (fs::exists(at / "content" / "layers.json", ignored))
                return (at / "content").string();
    Content::Complain("the game's content folder is missing");
    return "content";
}

Event<> Content::reloaded;

static std::string folderInUse;

const std::string& Content::Folder() {
    if (folderInUse.empty()) folderInUse = FindFolder();
    return folderInUse;
}

void Content::SetFolder(std::string folder) {
    folderInUse = std::move(folder);
    Reload();
}

namespace {
struct FolderIndex {
    std::map<std::string, std::string> paths;  // by the file's name without ending
    std::vector<std::string> doubles;
};
}  // namespace

static std::map<std::string, FolderIndex> indexes;
static std::map<std::string, std::unique_ptr<Json>> files;
static std::vector<std::function<void(ContentReport&)>>& Checks() {
    static std::vector<std::function<void(ContentReport&)>> checks;
    return checks;
}

static const FolderIndex& IndexOf(const std::string& folder) {
    auto [found, isNew] = indexes.try_emplace(folder);
    FolderIndex& index = found->second;
    if (!isNew) return index;
    std::error_code failure;
    fs::path top = fs::path(Content::Folder()) / folder;
    auto add = [&](const fs::directory_entry& entry) {
        if (!entry.is_regular_file() || entry.path().extension() != ".json") return;
        auto [known, isFirst] =
            index.paths.try_emplace(entry.path().stem().string(), entry.path().string());
        if (!isFirst)
            index.doubles.push_back(
                Text(known->second, " and ", entry.path().string(), " have one name"));
    };
    if (folder.empty())
        for (auto& entry : fs::directory_iterator(top, failure)) add(entry);
    else
        for (auto& entry : fs::recursive_directory_iterator(top, failure)) add(entry);
    return index;
}

const std::string* Content::FindFile(const std::string& folder, const std::string& name) {
    const FolderIndex& index = IndexOf(folder);
    auto found = index.paths.find(name);
    return found != index.paths.end() ? &found->second : nullptr;
}

std::vector<std::string> Content::Names(const std::string& folder) {
    std::vector<std::string> names;
    for (auto& [name, path] : IndexOf(folder).paths) names.push_back(name);
    return names;
}

const Json* Content::Read(const std::string& folder, const std::string& name) {
    const std::string* path = FindFile(folder, name);
    if (!path) {
        Complain(Text("content/", folder, " has no ", name, ".json"));
        return nullptr;
    }
    auto [found, isNew] = files.try_emplace(*path);
    if (!isNew) return found->second.get();
    try {
        found->second =
            std::make_unique<Json>(Json::Parse(ReadFile(*path).value_or(""), name + ".json"));
    } catch (const std::runtime_error& error) {
        Complain(error.what());
    }
    return found->second.get();
}

void Content::Merge(Json& base, const Json& changes) {
    for (const JsonMember& member : changes.Members()) {
        if (member.value.IsNull())
            base.Remove(member.key);
        else if (member.value.IsMap() && base[member.key].IsMap())
            Merge(base[member.key], member.value);
        else
            base[member.key] = member.value;
    }
}

std::optional<Json> Content::ReadWithBases(const std::string& folder, const std::string& name,
                                           ContentReport& report) {
    std::optional<Json> whole;
    std::vector<std::string> seen;
    for (std::string next = name; !next.empty();) {
        const Json* file = FindFile(folder, next) ? Read(folder, next) : nullptr;
        if (!file || std::find(seen.begin(), seen.end(), next) != seen.end()) {
            report.Fail(Text(name, ".json: \"", next, "\" in ", folder, " cannot be its base"));
            return whole;
        }
        seen.push_back(next);
        next = (*file)["base"].Text();
        Json merged = *file;
        if (whole) Merge(merged, *whole);
        whole = std::move(merged);
    }
    return whole;
}

bool Content::AddCheck(std::function<void(ContentReport&)> check) {
    Checks().push_back(std::move(check));
    return true;
}

ContentReport Content::CheckAll() {
    ContentReport report;
    for (bool isScene : {false, true}) {
        std::string folder = isScene ? "scenes" : "templates";
        for (const std::string& twice : IndexOf(folder).doubles) report.Fail(twice);
        for (const std::string& name : Names(folder))
            BuildPattern(TemplateEntry(name, isScene), report);
    }
    for (auto& check : Checks()) check(report);
    return report;
}

static bool hasErrors = false;

void Content::Complain(const std::string& error) {
    hasErrors = true;
    LogError(error);
}
bool Content::HasErrors() {
    return hasErrors;
}

static int version = 1;

int Content::Version() {
    return version;
}

void Content::Reload() {
    ++version;
    ForgetPatterns();
    indexes.clear();
    files.clear();
    reloaded.Raise();
}
