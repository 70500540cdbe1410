#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/di/EInitializeBase.h"
#include "engine/Describe.h"

namespace vellicor::platform {

// The groups of this user in the A/B tests. They arrive with the first assignment, which also initialises the service;
// asking earlier throws JexoInitializationException.
class IJexoAbController : public virtual IEInitialize {
public:
    using Groups = std::vector<std::pair<std::string, std::string>>;  // test and group, in the order of their arrival

    Event<const std::string&, const std::string&> GroupUpdated;  // a test whose group is new or changed
    Event<const std::vector<std::string>&> ActualGroupsUpdated;  // after an assignment that changed something

    virtual std::vector<std::string> ActualGroups() const = 0;  // the groups that have a name
    virtual const Groups& TestsAndGroups() const = 0;
    virtual bool TryGetGroup(std::string_view testName, std::string& group) const = 0;
    std::string GetGroup(std::string_view testName) const {
        std::string group;
        TryGetGroup(testName, group);
        return group;
    }

    // For a test that has an enumeration of its name, whose members are the groups.
    template <class T>
        requires std::is_enum_v<T>
    bool TryGetGroup(T& group) const {
        group = T{};
        std::string text;
        std::string name = engine::detail::TypeName<T>();
        if (!TryGetGroup(std::string_view(name).substr(name.rfind(':') + 1), text)) return false;
        std::optional<long long> value = MemberOrNumber(EnumTableOf<T>(), text);
        if (value) group = static_cast<T>(*value);
        return value.has_value();
    }
    template <class T>
    T GetGroup() const {
        T group{};
        TryGetGroup(group);
        return group;
    }

private:
    static std::optional<long long> MemberOrNumber(const EnumTable& members, const std::string& text);
};

}  // namespace vellicor::platform
