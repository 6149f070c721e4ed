#include "engine/canvas/Reaction.h"

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/Scenes.h"

DESCRIBE(Reaction, void, target, operation, value)

static Value ToValue(const Json& json) {
    if (json.IsText()) return json.Text();
    if (json.IsInteger()) return json.Int64();
    if (json.IsNumber()) return json.Number();
    return json.Bool();
}

static bool CanReceive(const SceneObject& object, const std::string& operation) {
    for (const Component* component : object.Components())
        if (component->IsAlive() && HasOperation(*component, operation)) return true;
    return false;
}

static SceneObject* FindReceiverOf(SceneObject& from, const std::string& operation) {
    for (SceneObject* at = &from; at; at = at->Parent())
        if (CanReceive(*at, operation)) return at;
    SceneObject* only = nullptr;
    for (SceneObject* object : Scenes::AllObjects()) {
        if (!object->IsAlive() || !object->IsActive() || !CanReceive(*object, operation)) continue;
        if (only) {
            LogError(from.name, " calls ", operation, ", which both ", only->name, " and ",
                     object->name, " have: name one as its target");
            return nullptr;
        }
        only = object;
    }
    if (!only) LogError(from.name, " calls ", operation, ", which no active object has");
    return only;
}

void Reaction::Run(SceneObject& from, const Json& newValue) const {
    const Json& given = value.IsNull() ? newValue : value;
    Values values;
    for (size_t i = 0; given.IsList() && i < given.Size(); ++i)
        values.push_back(ToValue(given.At(i)));
    if (!given.IsNull() && !given.IsList()) values.push_back(ToValue(given));
    bool isNamed = target.target != nullptr;  // a named target that is gone gets no substitute
    SceneObject* receiver = isNamed ? target.Get() : FindReceiverOf(from, operation);
    if (receiver) Send(*receiver, operation, values);
}

static bool AnyClassHasOperation(const std::string& operation) {
    for (const ClassInfo* info : AllClasses())
        if (const Member* member = info->Find(operation); member && !member->kind) return true;
    return false;
}

void Reaction::Check(ContentReport& report) const {
    if (!target)  // the receiver depends on where the template is placed
        return report.Check(AnyClassHasOperation(operation),
                            Text("no class has the operation \"", operation, "\""));
    if (!CanReceive(*target, operation))
        report.Fail(Text("\"", target->name, "\" has no operation ", operation));
}
