/*
 * Plays a caster's actions in a coroutine, once for each language, and hands the finished screens
 * to the provider. A start method launches RunCycle, which sets the language, tells the provider
 * and waits while ProceedInstruction plays the whole pass. The iterator is one component on a
 * persistent node, found through application-wide storage, and it destroys that node when the run
 * is done.
 */
#include "devtools/screenshots/MenuIterator.h"

#include "engine/Application.h"
#include "engine/Node.h"
#include "engine/Scenes.h"
#include "presentation/localization/LocalizationControllerBase.h"

namespace vellicor::devtools {

namespace {

struct RunningMenuIterator {
    Ref<MenuIterator> Iterator;
};

}  // namespace

MenuIterator* MenuIterator::Instance() {
    return App().Shared<RunningMenuIterator>().Iterator.Get();
}

bool MenuIterator::IsScreenCasting() {
    return Instance() && Instance()->_isScreenCasting;
}

MenuIterator& MenuIterator::PrepareIteration() {
    Ref<MenuIterator>& iterator = App().Shared<RunningMenuIterator>().Iterator;
    if (!iterator) iterator = App().GetScenes().PersistentRoot()->AddChild("[MenuIterator]")->Add<MenuIterator>();
    return *iterator;
}

void MenuIterator::DestroyInstance() {
    if (MenuIterator* iterator = Instance()) iterator->GetNode()->Destroy();
}

void MenuIterator::SetAppLanguage(const std::string& locale) {
    Ref(presentation::LocalizationController::Instance())->SetLanguage(locale);
}

void MenuIterator::StartFullCycleIteration(std::shared_ptr<IterationInfo> iterationInfo) {
    // The full list also has the regional codes, which would only repeat the pictures.
    auto locales = Ref(presentation::LocalizationController::Instance())->GetLanguagesListUnique();
    StartRoutine(RunCycle(std::move(iterationInfo), std::move(locales)));
}

void MenuIterator::StartSingleIteration(std::shared_ptr<IterationInfo> iterationInfo) {
    // One empty language gives exactly one pass, played in the current language.
    StartRoutine(RunCycle(std::move(iterationInfo), {std::string()}));
}

// Both parameters are taken by value, so the coroutine owns them while it is suspended.
Routine MenuIterator::RunCycle(std::shared_ptr<IterationInfo> info, std::vector<std::string> locales) {
    _provider.SetSaveScreens(true);
    _provider.PrepareFullScreenSet();
    for (const std::string& locale : locales) {
        SetAppLanguage(locale);
        _provider.OnStartLocale(locale);
        co_await ProceedInstruction(info);
    }
    _provider.OnFinished();
    // Destroys the node that this routine runs on, so it has to stay the last step.
    DestroyInstance();
}

Routine MenuIterator::ProceedInstruction(std::shared_ptr<IterationInfo> info) {
    _isScreenCasting = true;
    co_await WaitOf(info->OnStart);
    for (const Action& action : info->IterationActions) {
        co_await WaitOf(info->OnEachActionStart);
        action();
        co_await CastWait(info->Delay);  // a copy, since waiting uses it up
        // The name is read only now because the action itself may have just set it through its
        // IterationContext.
        if (info->ScreenName != NoPicture) _provider.OnScreenChanged("Screen (" + info->ScreenName + ")");
        // Holds OnEachActionFinish back until the frame ends, so that it cannot change the screen
        // in the frame of the picture.
        co_await EndOfFrame();
        co_await WaitOf(info->OnEachActionFinish);
    }
    co_await WaitOf(info->OnFinish);
    _isScreenCasting = false;
}

}  // namespace vellicor::devtools
