/*
 * Carries out a list of descriptions once for each language, in a routine on this component, and
 * passes the name of each picture to the provider. The overload with launch parameters narrows the
 * languages and the list, and then calls the other one, which sets the mode and starts the
 * routine. The run ends by destroying the component's node, so one component serves one run.
 */
#include "devtools/screenshots/ScreenCaster.h"

#include "core/extensions/TextMask.h"
#include "devtools/screenshots/AdbParametersManager.h"
#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/Node.h"
#include "engine/Scenes.h"

namespace vellicor::devtools {

void ScreenCaster::ScreencastAllScenes(Descriptions list, Languages localizations, SetLanguage setAppLanguage,
                                       ScreenCasterGroupByMode mode, Action completion) {
    LogInfo("[ScreenCasterIterator]: Start Iteration!");
    GetProvider().Mode = mode;
    StartRoutine(Run(std::move(list), std::move(localizations), std::move(setAppLanguage), std::move(completion)));
}

void ScreenCaster::ScreencastAllScenes(Descriptions list, Languages localizations, SetLanguage setAppLanguage,
                                       const JsonValue& launchParameters, Action completion) {
    const JsonValue* start = launchParameters.Find("screencaster");
    if (!start || *start != JsonValue("on")) return;
    // The languages are moved into the manager, so from here on its ActualLocalizations must be
    // used instead of the argument.
    const AdbParametersManager parameters(launchParameters, std::move(localizations));
    std::erase_if(list, [&](const IterationDescription& description) { return !parameters.Selects(description); });
    ScreencastAllScenes(std::move(list), parameters.ActualLocalizations, std::move(setAppLanguage),
                        parameters.ActualMode, std::move(completion));
}

// The parameters are taken by value because the routine outlives the call that started it, and
// references could dangle after the first co_await. With two languages and three descriptions,
// DoInstruction runs six times.
Routine ScreenCaster::Run(Descriptions list, Languages localizations, SetLanguage setAppLanguage, Action completion) {
    GetProvider().PrepareFullScreenSet();
    for (const std::string& code : localizations) {
        setAppLanguage(code);
        GetProvider().OnStartLocale(code);
        for (const IterationDescription& description : list) co_await DoInstruction(description);
    }
    // The completion is called while the provider and the node still exist. DestroyInstance has to
    // stay last, since the provider belongs to this component.
    Call(completion);
    GetProvider().OnFinished();
    DestroyInstance();
}

Routine ScreenCaster::DoInstruction(IterationDescription instruction) {
    co_await WaitOf(instruction.OnStart);
    // Makes sure that the mask has a place for the element's name: "Shop" becomes "Shop{0}", while
    // "Shop_{0}_big" stays as it is.
    const std::string mask = instruction.Name + (instruction.Name.find("{0}") == std::string::npos ? "{0}" : "");
    for (const std::any& element : instruction.List) {
        co_await WaitOf(instruction.ActivateObject, element);
        // The question comes after the activation, so the answer may depend on the element being
        // shown. A skipped element gets neither a picture nor a call of DisableObject.
        if (instruction.Skips(element)) continue;
        CaptureFrame(FillMask(mask, instruction.GetScreenName(element)));
        // The element stays shown until the frame in which the picture was requested has ended.
        co_await EndOfFrame();
        co_await WaitOf(instruction.DisableObject, element);
    }
    co_await WaitOf(instruction.OnFinish);
}

IIteratorProvider& ScreenCaster::GetProvider() {
    // The provider is made on the first call and then kept, so the Mode set before a run is still
    // there when the run uses it.
    if (!_provider) _provider = std::make_unique<IteratorAndroid>();
    return *_provider;
}

void ScreenCaster::DestroyInstance() {
    GetNode()->Destroy();
}

IteratorListener* IteratorListener::Instantiate() {
    return App().GetScenes().Root()->AddChild()->Add<IteratorListener>();
}

void IteratorListener::OnStarted() {
    GetNode()->SetName("[ScreenCaster]");
    App().GetScenes().Persist(GetNode());
}

}  // namespace vellicor::devtools
