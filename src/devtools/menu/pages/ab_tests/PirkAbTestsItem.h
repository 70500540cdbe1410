#pragma once

#include <optional>

#include "devtools/menu/PirkFastMenu.h"
#include "devtools/menu/PirkItem.h"
#include "devtools/menu/pages/ab_tests/AbTestsRecords.h"

namespace vellicor::devtools {

// The page on which a tester joins, changes and leaves the A/B tests of the player debug service.
class PirkAbTestsItem : public IPirkItem {
public:
    std::string GetItemName() const override { return "AbTests"; }
    Node* CreateView(Node* parent) override;
};

// The row of one test. Each change hands on the player's whole list.
class PirkAbTestItem : public Component {
public:
    using ApplyAction = std::function<void(std::vector<AbTest>)>;

    static void Describe(auto& fields) {
        fields.template Class<PirkAbTestItem, Component>();
        fields("label", &PirkAbTestItem::_label);
        fields("groups", &PirkAbTestItem::_groups);
        fields("change", &PirkAbTestItem::_change);
        fields("whileJoined", &PirkAbTestItem::_whileJoined);
        fields("whileOutside", &PirkAbTestItem::_whileOutside);
    }

    void Init(AvailableTest availableTest, std::vector<AbTest> userTests, ApplyAction applyAction);
    void SetInteractable(bool interactable);

private:
    void Change(int groupIndex);
    void Remove();
    void Add();

    Ref<Text> _label;
    Ref<Dropdown> _groups;
    Ref<Button> _change;
    Ref<Node> _whileJoined, _whileOutside;  // a minus or a plus, each on its disc
    AvailableTest _test;
    std::vector<AbTest> _userTests;
    ApplyAction _apply;
};

// The view of that page. It takes no input between a request and its answer.
class PirkAbTestsView : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkAbTestsView, Component>();
        fields("rowTemplate", &PirkAbTestsView::_rowTemplate);
    }

    void OnStarted() override;

private:
    void Get();
    void Apply(std::vector<AbTest> ab);
    void OnEnvironmentChanged(int option);
    void OnGroupsReceived(const AllTests& tests);
    void OnError(const std::string& text);
    void Clear();
    void SetInteractable(bool interactable);

    std::shared_ptr<Template> _rowTemplate;
    Ref<PirkFastMenu> _menu;
    Ref<Dropdown> _environment;
    Ref<PirkButton> _get, _apply;
    Ref<PirkLabel> _activeEnvironment, _error;
    std::optional<AllTests> _tests;
    std::vector<Ref<PirkAbTestItem>> _rows;
};

}  // namespace vellicor::devtools
