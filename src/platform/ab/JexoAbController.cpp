/*
 * Keeps the A/B groups that the native module sends as JSON. OnInitialize binds the controller and
 * starts the updater, whose data comes back to OnAbTestsUpdated; that merges it into the list
 * through Assign and raises the events. The first pass through it also marks the service as
 * initialized, which TryGetGroup requires.
 */
#include "platform/ab/JexoAbController.h"

#include <algorithm>

#include "core/extensions/OrderedMap.h"
#include "core/json/JsonValue.h"
#include "core/json/LibraryJsonProvider.h"
#include "platform/ab/AnDataUpdaterAndroid.h"
#include "platform/analytics/TalvenorAnalytics.h"
#include "platform/config/IConfigController.h"
#include "platform/transport/AndroidInvoker.h"
#include "platform/transport/WrapperContext.h"

namespace vellicor::platform {

void AnDataUpdaterAndroid::OnInitialize() {
    // The listener must be in place before the native call, or an assignment sent during the call
    // would find nobody.
    JexoDispatcher::RegisterListener(this);
    AndroidInvoker::CallStatic(AndroidModule::Ab, "AbTestInit", JexoAbController::Tag);
}

std::optional<long long> IJexoAbController::MemberOrNumber(const EnumTable& members, const std::string& text) {
    // A member's name wins; only other texts are tried as a number. If both fail, the result is
    // empty.
    if (std::optional<long long> value = members.ValueOf(text)) return value;
    int64_t number = 0;
    return JsonValue(text).TryTo(number) ? std::optional<long long>(number) : std::nullopt;
}

void JexoAbController::OnInitialize() {
    WrapperContext::Bind<IJexoAbController>(this);
    _dataUpdater = std::make_shared<AnDataUpdaterAndroid>();
    _dataUpdater->Initialize([this](const std::string& json) { OnAbTestsUpdated(json); });
}

IJsonProvider& JexoAbController::JsonProvider() {
    if (!_jsonProvider) _jsonProvider = std::make_shared<LibraryJsonProvider>();
    return *_jsonProvider;
}

void JexoAbController::GoOnWithout() {
    // An empty object takes the usual path, so the service becomes initialized and its listeners
    // are told. It does nothing before OnInitialize or after an assignment.
    if (_dataUpdater && !IsInitialized()) OnAbTestsUpdated("{}");
}

void JexoAbController::OnAbTestsUpdated(const std::string& json) {
    Groups read;
    try {
        using GroupsByTest = std::optional<OrderedMap<std::string, std::string>>;
        const auto groups = JsonProvider().FromJson<GroupsByTest>(json).value();  // "null" is a failure too
        read.assign(groups.begin(), groups.end());
    } catch (const std::exception&) {
        TalvenorAnalytics::WrappersException(Tag, HandledExceptionReason::parse_error, "abTestsJson", json);
        // Later bad data leaves the known groups alone. A bad first assignment goes on with no
        // groups, so that those who wait are not held up.
        if (IsInitialized()) return;
        read.clear();
    }
    bool isChanged = false;
    for (const auto& [test, group] : read) {
        if (!Assign(test, group)) continue;
        isChanged = true;
        GroupUpdated(test, group);
    }
    if (!IsInitialized()) {
        SetInitialized();
        // The first assignment counts as a change even if it is empty.
        isChanged = true;
    }
    if (isChanged) ActualGroupsUpdated(ActualGroups());
}

bool JexoAbController::Assign(const std::string& test, const std::string& group) {
    auto known = std::ranges::find(_actualGroups, test, &Groups::value_type::first);
    if (known == _actualGroups.end()) {
        _actualGroups.emplace_back(test, group);
        return true;
    }
    // The exchange stores the new group and returns the old one: "a" then "b" gives true, "b"
    // again gives false.
    return std::exchange(known->second, group) != group;
}

std::vector<std::string> JexoAbController::ActualGroups() const {
    std::vector<std::string> groups;
    for (const auto& [test, group] : _actualGroups) {
        // A test with an empty group is still known to TryGetGroup but is left out here.
        if (!group.empty()) groups.push_back(group);
    }
    return groups;
}

bool JexoAbController::TryGetGroup(std::string_view testName, std::string& group) const {
    if (!IsInitialized()) {
        throw JexoInitializationException("Application needs to wait for event AllTestsStarted");
    }
    auto known = std::ranges::find(_actualGroups, testName, &Groups::value_type::first);
    group = known == _actualGroups.end() ? std::string() : known->second;
    return known != _actualGroups.end();
}

}  // namespace vellicor::platform
