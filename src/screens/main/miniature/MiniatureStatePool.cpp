/*
 * Finds the template of a state and lends out views made from it. Get takes an idle view from the
 * list of its state or creates one, and Release hides it under the holder until it is needed
 * again. The state given to Release must be the one used for Get, or the view would later be
 * handed out for the wrong state.
 */
#include "screens/main/miniature/MiniatureStatePool.h"

#include "app/common/EDebugUtils.h"
#include "app/common/OptionalService.h"
#include "engine/EnumNames.h"
#include "screens/main/miniature/LevelsVisibilityWrapper.h"

namespace vellicor::screens {

std::shared_ptr<Template> MiniatureStateViewProvider::GetTemplate(MiniatureViewState state) const {
    // The stub is asked first, so it can replace a template; null falls through to the regular
    // list.
    if (auto* stub = app::OptionalService<LevelsVisibilityWrapper>().TemplateProvider()) {
        if (std::shared_ptr<Template> replacement = stub->GetOverrideTemplate(state)) return replacement;
    }
    auto found = std::ranges::find(_templates, state, &MiniatureStateTemplatePair::State);
    if (found != _templates.end()) return found->View.Get();
    app::EDebugUtils::LogToLocalAndAnalytics("resources", "view",
                                             "missing miniature state view for state " + EnumName(state),
                                             app::GameHandledReason::no_data);
    return nullptr;
}

MiniatureStateViewBase* MiniatureStatePool::Get(MiniatureViewState state, Node* parent) {
    auto& idle = _released[state];
    // References that have become null are dropped, so that back() gives a live view.
    std::erase(idle, nullptr);
    if (idle.empty()) {
        std::shared_ptr<Template> source = _provider->GetTemplate(state);
        return source ? source->Instantiate<MiniatureStateViewBase>(parent) : nullptr;
    }
    MiniatureStateViewBase* instance = idle.back().Get();
    idle.pop_back();
    instance->GetNode()->SetParent(parent, false);
    // A view whose flight was killed gets its normal shape back under its new parent, before it is
    // seen again.
    if (auto* animations = instance->Get<LevelMiniatureAnimations>()) animations->FinalizePendingReparent();
    instance->GetNode()->SetActive(true);
    return instance;
}

void MiniatureStatePool::Release(MiniatureViewState state, MiniatureStateViewBase* instance) {
    // Once the holder is gone there is nowhere to keep views, so the instance is left where it is.
    if (!instance || !_holder) return;
    instance->GetNode()->SetActive(false);
    instance->GetNode()->SetParent(_holder.Get(), false);
    // An idle view must not keep a picture in memory.
    if (auto* withPreview = dynamic_cast<PreviewMiniatureStateView*>(instance)) withPreview->SetSprite(nullptr);
    _released[state].push_back(instance);
}

}  // namespace vellicor::screens
