#include "engine/canvas/Reaction.h"

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"

DESCRIBE(Reaction, void, target, operation, value)

static Value ToValue(const Json& json) {
    if (json.IsText()) return json.Text();
    if (json.IsInteger()) return json.Int64();
    if (json.IsNumber()) return json.Number();
    return json.Bool();
}

void Reaction::Run(const Json& newValue) const {
    const Json& given = value.IsNull() ? newValue : value;
    Values values;
    for (size_t i = 0; given.IsList() && i < given.Size(); ++i)
        values.push_back(ToValue(given.At(i)));
    if (!given.IsNull() && !given.IsList()) values.push_back(ToValue(given));
    if (target) Send(*target, operation, values);
}

void Reaction::Check(ContentReport& report) const {
    if (!target) return report.Fail("a reaction has no target");
    for (const Component* component : target->Components())
        if (HasOperation(*component, operation)) return;
    report.Fail(Text("\"", target->name, "\" has no operation ", operation));
}
