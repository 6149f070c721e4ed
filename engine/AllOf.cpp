#include "engine/AllOf.h"

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/Scenes.h"

DESCRIBE(AllOf, Component, folder)

void AllOf::OnCreate() {
    for (const std::string& name : Content::Names("templates/" + folder))
        if (SceneObject* child = Create(TemplateNamed(name), object)) child->name = name;
}

void AllOf::CheckContent(ContentReport& report) const {
    report.Check(!Content::Names("templates/" + folder).empty(),
                 Text("there are no templates in \"", folder, "\""));
}
