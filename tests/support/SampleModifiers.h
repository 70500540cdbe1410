/*
 * Gives a modifier controller that knows badges and no modifiers: the constructor makes one badge
 * node and pairs a template of it with each id. A badge switches its node on or off and keeps in
 * IsShown which came last.
 */
#pragma once

#include "engagement/modifiers/ModifierController.h"
#include "engine/Node.h"
#include "engine/assets/Template.h"

namespace vellicor::tests {

struct SampleModifierBadge : engagement::ModifierBadgeBase {
    static void Describe(auto& fields) { fields.template Class<SampleModifierBadge, ModifierBadgeBase>(); }
    bool IsShown = false;

    void Show() override { GetNode()->SetActive(IsShown = true); }
    void Hide() override { GetNode()->SetActive(IsShown = false); }
};

// Modifiers that have nothing but their badges.
struct SampleModifiers : Object, engagement::IModifierController {
    std::vector<engagement::ModifierBadgeDataPair> Badges;

    explicit SampleModifiers(const std::vector<uint32_t>& ids) {
        const std::shared_ptr<Node> badge = Node::Make("Modifier");
        badge->Add<SampleModifierBadge>();
        // The pairs keep the order of the ids, a repeated id gives a second pair, and all the
        // templates are made from one node.
        for (uint32_t id : ids) Badges.push_back({std::make_shared<Template>(badge), {JexoId(id)}});
    }
    std::vector<engagement::ModifierData> GetModifiers(const JexoId&) override { return {}; }
    std::vector<engagement::ModifierBadgeDataPair> GetAllModifierBadges() override { return Badges; }
};

}  // namespace vellicor::tests
