#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/Describe.h"
#include "engine/Namespaces.h"
#include "engine/Object.h"

namespace vellicor::devtools {

// A value that the Reflections page shows. It keeps nothing alive and remembers no address: each use finds the value
// again from the registered object, so a row may outlive what it shows.
class ReflectedValue {
public:
    static constexpr size_t CollectionMaxLengthToDraw = 25;
    static constexpr const char* PrefixArrowRight = "⇢ ";  // can't be expanded
    static constexpr const char* PrefixPlus = "⊞ ";
    static constexpr const char* PrefixMinus = "⊟ ";

    // Where a value is at this moment. Without an address it is absent.
    struct Place {
        std::shared_ptr<void> Address;  // shares the ownership of whatever holds the value
        const ValueType* Type = nullptr;
        const ClassInfo* Class = nullptr;  // set if the value is a described object
    };
    struct NamedAction {
        std::string Name;
        Action Run;
    };

    // A value without a name goes by the name of its type.
    ReflectedValue(std::string name, std::function<Place()> find) : _name(std::move(name)), _find(std::move(find)) {}

    std::string GetName() const;  // the row's label, such as "⊞ Levels: count=3"
    bool IsExpandable() const;
    std::vector<ReflectedValue> Children() const;  // fields, then properties or elements
    std::vector<NamedAction> Actions() const;

    // Replaces the prefix of a label.
    static std::string SetStatus(const std::string& label, bool isOpened);

private:
    Place Find() const;
    ReflectedValue Child(std::string name, std::function<Place(const Place& parent)> step) const;

    std::string _name;
    std::function<Place()> _find;
};

}  // namespace vellicor::devtools
