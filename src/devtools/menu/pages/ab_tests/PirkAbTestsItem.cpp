/*
 * Shows the tests on offer as rows and lets the tester join, change or leave each one. A row edits
 * its copy of the player's list and passes the whole list to the view's Apply, which posts it and
 * then offers a new Get. Each answer to Get rebuilds the rows from the server's state, so rows are
 * not updated in place after a write. Controls are locked when a request starts and released by
 * OnGroupsReceived or OnError; after a successful write they stay locked until the next Get is
 * answered.
 */
#include "devtools/menu/pages/ab_tests/PirkAbTestsItem.h"

#include <algorithm>

#include "devtools/menu/PirkController.h"
#include "devtools/menu/PirkDispatcher.h"
#include "devtools/menu/PirkUiExtensions.h"
#include "devtools/menu/PirkUiTemplates.h"
#include "devtools/menu/pages/ab_tests/PirkAbDebugApi.h"
#include "devtools/menu/widgets/PirkSplitable.h"

namespace vellicor::devtools {

namespace {

// Returns an empty string both when nothing is published under the key and when the value is not a
// std::string, since any_cast on a pointer yields null for another type.
std::string PublishedId(const char* key) {
    std::any value;
    const auto* id = PirkDispatcher::GetData(key, value) ? std::any_cast<std::string>(&value) : nullptr;
    return id ? *id : "";
}

void EnableAction(PirkButton& button, bool isEnabled) {
    button.SetInteractable(isEnabled);
    button.SetMainColor(isEnabled ? PirkUiExtensions::BlueColor : PirkUiExtensions::GrayColor);
}

}  // namespace

Node* PirkAbTestsItem::CreateView(Node* parent) {
    return PirkUiTemplates::CreateItem<PirkAbTestsView>(parent, "PirkAbTestsView")->GetNode();
}

// ---- A row ----

void PirkAbTestItem::Init(AvailableTest availableTest, std::vector<AbTest> userTests, ApplyAction applyAction) {
    _test = std::move(availableTest);
    _userTests = std::move(userTests);
    _apply = std::move(applyAction);
    // The player is in the test if the list has an entry of the same name; that decides the icon,
    // the button's action and whether the dropdown acts at once.
    const auto entry = std::ranges::find(_userTests, _test.Name, &AbTest::Name);
    const bool isJoined = entry != _userTests.end();

    GetNode()->SetName(_test.Name);
    _label->SetText(_test.Name);
    _groups->SetOptions(_test.Groups);
    _whileJoined->SetActive(isJoined);
    _whileOutside->SetActive(!isJoined);
    _change->Clicked.Add(this, isJoined ? &PirkAbTestItem::Remove : &PirkAbTestItem::Add);
    if (isJoined) {
        const auto group = std::ranges::find(_test.Groups, entry->Group);
        // Selects the player's group by its index: with groups A, B, C and an entry in C, the
        // value is 2. A group that is no longer on offer shows as the first option. Changed is
        // subscribed only afterwards, so this initial choice cannot post anything.
        _groups->SetValueQuietly(group == _test.Groups.end() ? 0 : static_cast<int>(group - _test.Groups.begin()));
        _groups->Changed.Add(this, &PirkAbTestItem::Change);
    } else {
        // Outside the test the label is drawn at half opacity, and the dropdown has no Changed
        // handler: it only picks the group that Add will use.
        const Color color = _label->GetColor();
        _label->SetColor({color.r, color.g, color.b, 0.5f});
    }
}

void PirkAbTestItem::SetInteractable(bool interactable) {
    _change->SetInteractable(interactable);
    _groups->SetInteractable(interactable);
}

void PirkAbTestItem::Change(int groupIndex) {
    // The search needs no check for the end, because this handler is attached only when Init found
    // the entry, and nothing in the row removes it from _userTests.
    std::ranges::find(_userTests, _test.Name, &AbTest::Name)->Group = _test.Groups.at(groupIndex);
    _apply(_userTests);
}

void PirkAbTestItem::Remove() {
    std::vector<AbTest> others = _userTests;
    std::erase_if(others, [this](const AbTest& test) { return test.Name == _test.Name; });
    _apply(std::move(others));
}

void PirkAbTestItem::Add() {
    // Without groups there is nothing to join, and at() below would throw.
    if (_test.Groups.empty()) return;
    _userTests.push_back({_test.Name, _test.Groups.at(_groups->Value())});
    _apply(_userTests);
}

// ---- The view ----

void PirkAbTestsView::OnStarted() {
    _menu = PirkUiTemplates::GetFastMenuInstance(GetNode(), "AbTests");
    // The order of the options matters: OnEnvironmentChanged takes option 0 for the sandbox and
    // any other for production.
    _environment = _menu->CreateDropdown("Environment", {PirkAbDebugApi::Sandbox, PirkAbDebugApi::Production},
                                         PirkController::IsAbTestsSandbox() ? 0 : 1,
                                         WhileAlive(this, &PirkAbTestsView::OnEnvironmentChanged));
    _get = _menu->CreateButton("Get", WhileAlive(this, &PirkAbTestsView::Get));
    _apply = _menu->CreateButton("Apply", WhileAlive(this, [this] {
                                     // Posts the received list again unchanged. Clear empties
                                     // _tests, so without a successful read there is nothing to
                                     // send.
                                     if (_tests) Apply(_tests->Ab);
                                 }));
    _error = _menu->CreateLabel("Error");
    _error->Label()->SetColor(PirkUiExtensions::RedColor);
    _error->Label()->SetRichText(false);  // it quotes the server
    _activeEnvironment = _menu->CreateLabel("Active environment: ");
    // Clear uses the Apply button and both labels, so it has to come after they are created.
    Clear();
    Get();
}

void PirkAbTestsView::Get() {
    SetInteractable(false);
    PirkAbDebugApi::RequestAbGroups(PublishedId(PirkMessages::Qorv), PublishedId(PirkMessages::Zolm),
                                    WhileAlive(this, &PirkAbTestsView::OnGroupsReceived),
                                    WhileAlive(this, &PirkAbTestsView::OnError));
}

void PirkAbTestsView::Apply(std::vector<AbTest> ab) {
    SetInteractable(false);
    // The rows still show the state from before the write. The hint is given Get, whose answer
    // replaces them and releases the controls.
    const auto onApplied = [this] { _menu->ShowHint("Please restart the app", [this] { Get(); }); };
    PirkAbDebugApi::PostAbGroups(ab, PublishedId(PirkMessages::Qorv), PublishedId(PirkMessages::Zolm),
                                 WhileAlive(this, onApplied), WhileAlive(this, &PirkAbTestsView::OnError));
}

void PirkAbTestsView::OnEnvironmentChanged(int option) {
    // The setting must change before Get, because the request's address is built from it.
    PirkController::SetAbTestsSandbox(option == 0);
    Get();
}

void PirkAbTestsView::OnGroupsReceived(const AllTests& tests) {
    // Removes the previous rows and messages first, so that repeated answers do not pile up.
    Clear();
    _tests = tests;
    const std::string environment = tests.ForceSandbox ? PirkAbDebugApi::Sandbox : PirkAbDebugApi::Production;
    _activeEnvironment->Label()->SetText("Active environment: " + environment);
    _activeEnvironment->GetNode()->SetActive(true);
    // Clear has just disabled Apply. It is enabled again only if at least one test is on offer,
    // and SetInteractable(true) leaves that decision alone.
    EnableAction(*_apply, !tests.Available.empty());
    for (const AvailableTest& test : tests.Available) {
        _rows.push_back(PirkSplitable::AppendRow(_rowTemplate->Prototype(), _menu->Content())->Get<PirkAbTestItem>());
        _rows.back()->Init(test, tests.Ab, WhileAlive(this, &PirkAbTestsView::Apply));
    }
    SetInteractable(true);
}

void PirkAbTestsView::OnError(const std::string& text) {
    Clear();
    _error->Label()->SetText("Error:\n" + (text.empty() ? "Undefined error." : text));
    _error->GetNode()->SetActive(true);
    SetInteractable(true);
}

void PirkAbTestsView::Clear() {
    _tests.reset();
    // The list is emptied before the nodes are destroyed, so _rows does not hold rows that are
    // already gone.
    for (const Ref<PirkAbTestItem>& row : std::exchange(_rows, {})) row->GetNode()->DestroyNow();
    _error->GetNode()->SetActive(false);
    _activeEnvironment->GetNode()->SetActive(false);
    EnableAction(*_apply, false);
}

void PirkAbTestsView::SetInteractable(bool interactable) {
    EnableAction(*_get, interactable);
    _environment->SetInteractable(interactable);
    for (const Ref<PirkAbTestItem>& row : _rows) row->SetInteractable(interactable);
    // Unlocking ends here: whether the error shows and Apply is enabled depends on the answer, so
    // the handlers set both. Locking goes on to hide the old error and disable Apply.
    if (interactable) return;
    _error->GetNode()->SetActive(false);
    EnableAction(*_apply, false);
}

}  // namespace vellicor::devtools
