// How content files become objects: each file is read once into a pattern, whose copies are then
// made without looking at any text.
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
    std::unique_ptr<Pattern> pattern;  // read at first use
    bool hasFailed = false;            // told once

    TemplateEntry(std::string name, bool isScene);
    ~TemplateEntry();
};

// The objects of one file, never active, and for each the fields that the file sets.
struct Pattern {
    struct Part {
        Component* component;
        const ClassInfo* info;
        std::vector<const Member*> fields;
    };
    struct Node {
        SceneObject* object;
        int parent;  // its node, -1 for the root
        std::vector<Part> parts;
    };
    std::vector<Node> nodes;                // parents before their children
    std::vector<TemplateEntry*> templates;  // that its fields name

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
    static Component* MakePart(SceneObject& object, const ClassInfo& info);  // gets no hooks yet
    static void Check(const Component& part, ContentReport& report) { part.CheckContent(report); }

private:
    static std::vector<SceneObject*> CopyNodes(const Pattern& pattern);
    static void Enter(const std::vector<SceneObject*>& made);
};
