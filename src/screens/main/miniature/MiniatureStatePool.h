#pragma once

#include <map>

#include "engine/assets/AssetLink.h"
#include "engine/assets/Template.h"
#include "screens/main/miniature/MiniatureStateViews.h"

namespace vellicor::screens {

enum class MiniatureViewState { Locked = 0, Loading = 1, Available = 2, Completed = 3, Mystery = 4 };

struct MiniatureStateTemplatePair {
    static void Describe(auto& fields) {
        fields.template Class<MiniatureStateTemplatePair>();
        fields("state", &MiniatureStateTemplatePair::State);
        fields("view", &MiniatureStateTemplatePair::View);
    }

    MiniatureViewState State = MiniatureViewState::Locked;
    AssetLink<Template> View;
};

// The template of each state.
class MiniatureStateViewProvider : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<MiniatureStateViewProvider, Asset>();
        fields("templates", &MiniatureStateViewProvider::_templates);
    }

    // Reports a state that has none, and returns null.
    std::shared_ptr<Template> GetTemplate(MiniatureViewState state) const;

private:
    std::vector<MiniatureStateTemplatePair> _templates;
};

// Keeps the state views that no miniature uses, so that scrolling creates none.
class MiniatureStatePool : public Object {
public:
    MiniatureStatePool(std::shared_ptr<MiniatureStateViewProvider> provider, Node* holder)
        : _provider(std::move(provider)), _holder(holder) {}

    // Returns the view that was released last, or a new one; null if the state has no template.
    MiniatureStateViewBase* Get(MiniatureViewState state, Node* parent);
    void Release(MiniatureViewState state, MiniatureStateViewBase* instance);

private:
    std::shared_ptr<MiniatureStateViewProvider> _provider;
    Ref<Node> _holder;
    std::map<MiniatureViewState, std::vector<Ref<MiniatureStateViewBase>>> _released;
};

}  // namespace vellicor::screens
