// The game's content: JSON files below content/, found by name. What came to the game later has a
// folder of its own, content/extras/NAME, which looks like content/ itself; a file there that has
// the name of another one goes on with it.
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

// Collects what is wrong; each line names file, line and key.
class ContentReport {
public:
    void Fail(std::string message) { errors.push_back(where + std::move(message)); }
    // For values with limits: "FireTicks must be above 0".
    void Check(bool isFine, std::string_view message);
    void Tell() const;  // to the log; the run then counts as one with errors

    std::string where;  // put before each message
    std::vector<std::string> errors;
};

class ContentReader : public ContentReport {
public:
    void Wants(const Json& at,
               std::string_view wanted);  // "Heart.json:3: Heart.mode wants ..., has ..."

    struct Link {  // a reference to find once the whole tree stands
        Ref<Object>* field;
        std::string className, path, where;
        SceneObject* from;
    };
    std::vector<Link> links;
    std::vector<TemplateEntry*> templates;  // that fields have named
    SceneObject* owner = nullptr;
    std::string key;          // "Heart.mode", for messages
    bool isStrict = true;     // unknown keys are errors
    bool isBuilding = false;  // whether references into the tree make sense here
};

class Content {
public:
    static const std::string& Folder();
    static void SetFolder(std::string folder);  // "" for the game's own; tests have theirs
    static const std::string* FindFile(const std::string& folder,
                                       const std::string& name);       // its path
    static std::vector<std::string> Names(const std::string& folder);  // of the JSON files, sorted
    // The parsed file; null, with an error logged, when it is missing or wrong. Kept until Reload.
    static const Json* Read(const std::string& folder, const std::string& name);

    // The same with the file's "base" and that one's bases filled in.
    static std::optional<Json> ReadWithBases(const std::string& folder, const std::string& name,
                                             ContentReport& report);
    // Changes win over the base: maps key by key, null takes a key away, all else replaces.
    static void Merge(Json& base, const Json& changes);

    // Reads every file of every kind and tells all that is wrong with them.
    static ContentReport CheckAll();
    // Each kind of content checks its own files: trees, animators, sounds, tables.
    static bool AddCheck(std::function<void(ContentReport&)> check);

    // For what is found wrong while the game runs: logged, and remembered for the program's end.
    static void Complain(const std::string& error);
    static bool HasErrors();

    static int Version();     // another one after each reload
    static void Reload();     // what is created from now on follows the files as they are now
    static Event<> reloaded;  // for whoever keeps what he made from them
};
