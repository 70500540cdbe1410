#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "core/json/JsonValue.h"
#include "devtools/screenshots/IterationDescription.h"
#include "devtools/screenshots/IteratorProviders.h"
#include "engine/Component.h"

namespace vellicor::devtools {

// Photographs a list of descriptions in each language, packs the pictures, and then destroys its node. It knows nothing
// of the game, whose own runs go through the MenuIterator.
//
//     IteratorListener::Instantiate()->GetNode()->Add<ScreenCaster>()->ScreencastAllScenes(list, {"en"}, set, mode);
class ScreenCaster : public Component {
public:
    using Descriptions = std::vector<IterationDescription>;
    using Languages = std::vector<std::string>;
    using SetLanguage = std::function<void(const std::string& code)>;

    static void Describe(auto& fields) { fields.template Class<ScreenCaster, Component>(); }

    void ScreencastAllScenes(Descriptions list, Languages localizations, SetLanguage setAppLanguage,
                             ScreenCasterGroupByMode mode, Action completion = {});
    // Does nothing unless "screencaster" is "on". Throws ScreencasterException if the other parameters are wrong.
    void ScreencastAllScenes(Descriptions list, Languages localizations, SetLanguage setAppLanguage,
                             const JsonValue& launchParameters, Action completion = {});

    Routine DoInstruction(IterationDescription instruction);
    void CaptureFrame(const std::string& name) { GetProvider().OnScreenChanged(name); }
    virtual IIteratorProvider& GetProvider();
    void DestroyInstance();

private:
    Routine Run(Descriptions list, Languages localizations, SetLanguage setAppLanguage, Action completion);

    std::unique_ptr<IIteratorProvider> _provider;
};

// Keeps its node through changes of scene, so that a run can live on it.
class IteratorListener : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<IteratorListener, Component>(); }

    static IteratorListener* Instantiate();

    void OnStarted() override;
};

}  // namespace vellicor::devtools
