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

void ContentReport::LogErrors() const {
    for (const std::string& error : errors) Content::ReportError(error);
}

void ContentReader::ReportMismatch(const Json& at, std::string_view wanted) {
    std::string location = at.FileAndLine();
    std::string has = at.IsText() ? Text('"', at.Text(), '"') : std::string(at.KindName());
    Fail(Text(location, location.empty() ? "" : ": ", key, " expects ", wanted, ", got ", has));
}

// Looks for content/ beside the program and in the folders above it, then does the same from the
// working directory.
static std::string FindFolder() {
    std::error_code ignored;
    for (fs::path start :
         {fs::read_symlink("/proc/self/exe", ignored).parent_path(), fs::current_path(ignored)})
        for (fs::path at = start; at.has_relative_path(); at = at.parent_path())
            if (fs::exists(at / "content" / "layers.json", ignored))
                return (at / "content").string();
    Content::ReportError("the game's content folder is missing");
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
    // By file name without extension. The first path is the main file; the others extend it.
    std::map<std::string, std::vector<std::string>> paths;
    std::vector<std::string> duplicates;
};
}  // namespace

static std::map<std::string, FolderIndex> indexes;
static std::map<std::string, std::unique_ptr<Json>> files;
static std::vector<std::function<void(ContentReport&)>>& Checks() {
    static std::vector<std::function<void(ContentReport&)>> checks;
    return checks;
}

// The game's own content folder, followed by the extras.
static std::vector<fs::path> Roots() {
    std::vector<fs::path> roots;
    std::error_code failure;
    for (auto& extra : fs::directory_iterator(fs::path(Content::Folder()) / "extras", failure))
        roots.push_back(extra.path());
    std::ranges::sort(roots);
    roots.insert(roots.begin(), Content::Folder());
    return roots;
}

static const FolderIndex& IndexOf(const std::string& folder) {
    auto [found, isNew] = indexes.try_emplace(folder);
    FolderIndex& index = found->second;
    if (!isNew) return index;
    for (const fs::path& root : Roots()) {
        std::map<std::string, std::string> here;
        auto add = [&](const fs::directory_entry& entry) {
            if (!entry.is_regular_file() || entry.path().extension() != ".json") return;
            std::string name = entry.path().stem().string(), path = entry.path().string();
            auto [known, isFirst] = here.try_emplace(name, path);
            if (isFirst)
                index.paths[name].push_back(path);
            else
                index.duplicates.push_back(
                    Text(known->second, " and ", path, " have the same name"));
        };
        std::error_code failure;
        if (folder.empty())
            for (auto& entry : fs::directory_iterator(root, failure)) add(entry);
        else
            for (auto& entry : fs::recursive_directory_iterator(root / folder, failure)) add(entry);
    }
    return index;
}

const std::string* Content::FindFile(const std::string& folder, const std::string& name) {
    const FolderIndex& index = IndexOf(folder);
    auto found = index.paths.find(name);
    return found != index.paths.end() ? &found->second.front() : nullptr;
}

std::vector<std::string> Content::Names(const std::string& folder) {
    std::vector<std::string> names;
    for (auto& [name, paths] : IndexOf(folder).paths) names.push_back(name);
    return names;
}

// Extends maps key by key and lists at the end.
static void Extend(Json& result, const Json& addition) {
    if (result.IsMap() && addition.IsMap())
        for (const JsonMember& member : addition.Members())
            Extend(result[member.key], member.value);
    else if (result.IsList() && addition.IsList())
        for (const Json& item : addition.Items()) result.Add(item);
    else if (result.IsNull())
        result = addition;
    else if (result != addition)
        throw JsonError(Text(addition.FileAndLine(), " sets a value that ", result.FileAndLine(),
                             " already sets"));
}

const Json* Content::Read(const std::string& folder, const std::string& name) {
    const std::string* path = FindFile(folder, name);
    if (!path) {
        ReportError(Text("content/", folder, " has no ", name, ".json"));
        return nullptr;
    }
    auto [found, isNew] = files.try_emplace(*path);
    if (!isNew) return found->second.get();
    try {
        for (const std::string& filePath : IndexOf(folder).paths.at(name)) {
            std::string text = ReadFile(filePath).value_or("");
            if (found->second)
                Extend(*found->second,
                       Json::Parse(text, fs::path(filePath).lexically_relative(Folder()).string()));
            else
                found->second = std::make_unique<Json>(Json::Parse(text, name + ".json"));
        }
    } catch (const std::runtime_error& error) {
        ReportError(error.what());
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
    std::vector<const Json*> files;  // the file itself, its base, the base of that ...
    for (std::string next = name; !next.empty(); next = (*files.back())["base"].Text()) {
        const Json* file = FindFile(folder, next) ? Read(folder, next) : nullptr;
        if (!file || std::ranges::find(files, file) != files.end()) {
            report.Fail(Text(name, ".json: \"", next, "\" in ", folder,
                             " is missing, invalid or based on itself"));
            break;
        }
        files.push_back(file);
    }
    if (files.empty()) return {};
    Json result = *files.back();
    while (files.pop_back(), !files.empty()) Merge(result, *files.back());
    return result;
}

bool Content::AddCheck(std::function<void(ContentReport&)> check) {
    Checks().push_back(std::move(check));
    return true;
}

ContentReport Content::CheckAll() {
    ContentReport report;
    for (bool isScene : {false, true}) {
        std::string folder = isScene ? "scenes" : "templates";
        for (const std::string& duplicate : IndexOf(folder).duplicates) report.Fail(duplicate);
        for (const std::string& name : Names(folder))
            BuildPattern(TemplateEntry(name, isScene), report);
    }
    for (auto& check : Checks()) check(report);
    return report;
}

static bool hasErrors = false;

void Content::ReportError(const std::string& error) {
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
