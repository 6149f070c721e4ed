// The game's content: JSON files below content/, found by name. Later additions have a folder of
// their own, content/extras/NAME, laid out like content/ itself; a file there with the same name as
// an existing one extends it.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/Event.h"
#include "engine/Json.h"
#include "engine/Object.h"

class Component;
class SceneObject;
struct TemplateEntry;

// Collects errors in the content; each message names file, line and key.
class ContentReport {
public:
    void Fail(std::string message) { errors.push_back(where + std::move(message)); }
    // For values with limits: "FireTicks must be above 0".
    void Check(bool isFine, std::string_view message);
    void LogErrors() const;  // Content::HasErrors is then true

    std::string where;  // prefix for each message
    std::vector<std::string> errors;
};

class ContentReader : public ContentReport {
public:
    void ReportMismatch(
        const Json& at,
        std::string_view wanted);  // "Heart.json:3: Heart.mode expects ..., got ..."

    struct Link {  // a reference to resolve once the whole tree is built
        Ref<Object>* field;
        std::string className, path, where;
        SceneObject* from;
    };
    std::vector<Link> links;
    std::vector<TemplateEntry*> templates;  // named by fields
    SceneObject* owner = nullptr;
    std::string key;          // "Heart.mode", for messages
    bool isStrict = true;     // unknown keys are errors
    bool isBuilding = false;  // whether references into the tree make sense here
};

class Content {
public:
    static const std::string& Folder();
    static void SetFolder(std::string folder);  // empty for the game's own; tests use their own
    static const std::string* FindFile(const std::string& folder,
                                       const std::string& name);       // its path, or null
    static std::vector<std::string> Names(const std::string& folder);  // of the JSON files, sorted
    // Returns the parsed file, which is kept until Reload; null, with an error logged, if it is
    // missing or invalid.
    static const Json* Read(const std::string& folder, const std::string& name);

    // Like Read, but fills in the values of the file's "base", and of that file's own bases.
    static std::optional<Json> ReadWithBases(const std::string& folder, const std::string& name,
                                             ContentReport& report);
    // Applies changes to the base: maps merge key by key, null removes a key, anything else
    // replaces.
    static void Merge(Json& base, const Json& changes);

    // Reads every content file and reports everything that is wrong.
    static ContentReport CheckAll();
    // Adds a check to CheckAll: each kind of content (trees, animators, sounds, tables) checks its
    // own files. Returns true, so that a static variable can call it before main.
    static bool AddCheck(std::function<void(ContentReport&)> check);

    // For errors found while the game runs: logs them, and remembers them for the program's exit
    // code.
    static void ReportError(const std::string& error);
    static bool HasErrors();

    static int Version();     // changes with each reload
    static void Reload();     // objects created from now on use the files as they are now
    static Event<> reloaded;  // for anything that caches data made from the files
};
