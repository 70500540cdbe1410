#pragma once

#include "engine/Component.h"
#include "engine/Node.h"

// What only the authoring tools and the build use.
namespace vellicor::devtools {

// Marks a class that the build validates. The game runs no such check.
class IValidateCheck {
public:
    virtual ~IValidateCheck() = default;
};

class DefaultValuesValidation : public IValidateCheck {};

// Shows a template's author where an advert would lie, and hides itself in the game.
class EditorBanner : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<EditorBanner, Component>(); }

    void OnStarted() override { GetNode()->SetActive(false); }
};

}  // namespace vellicor::devtools
