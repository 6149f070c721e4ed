// Turns content files into objects: each file is read once into a pattern, which is then copied
// without parsing any text.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/SceneObject.h"

class ContentReport;
struct ClassInfo;
struct Member;
struct Pattern;

struct TemplateEntry {
    std::string name;
    bool isScene = false;
    std::unique_ptr<Pattern> pattern;  // built at first use
    bool hasFailed = false;            // so that its errors are logged only once

    TemplateEntry(std::string name, bool isScene);
    ~TemplateEntry();
};

// The objects of one file, which never run, and for each component the fields that the file sets.
struct Pattern {
    struct Part {
        Component* component;
        const ClassInfo* info;
        std::vector<const Member*> fields;
    };
    struct Node {
        SceneObject* object;
        int parent;  // index of its node, -1 for the root
        std::vector<Part> parts;
    };
    std::vector<Node> nodes;                // parents before their children
    std::vector<TemplateEntry*> templates;  // named by its fields

    ~Pattern();
};

TemplateEntry* FindScene(const std::string& name);
std::unique_ptr<Pattern> BuildPattern(const TemplateEntry& entry, ContentReport& report);
void ForgetPatterns();

class TemplateCopier {
public:
    static SceneObject* Copy(TemplateEntry& entry, SceneObject* parent, const Vector3* position,
                             const Quaternion* rotation);
    static void CopyScene(TemplateEntry& scene);  // its root's children become the scene's objects
    static void Relink(Ref<Object>& field);
    static Component* CreateComponent(SceneObject& object,
                                      const ClassInfo& info);  // calls no hooks yet
    static void Check(const Component& part, ContentReport& report) { part.CheckContent(report); }

private:
    static std::vector<SceneObject*> CopyNodes(const Pattern& pattern);
    static void Enter(const std::vector<SceneObject*>& copies);
};
