/*
 * Turns names into small numbers and keeps sets of values sorted by them. Setters first compare
 * with what is there and go on to `Place` only for a real change; `Place` marks the application as
 * changed, which makes the renderer draw again.
 */
#include "engine/drawing/Properties.h"

#include <algorithm>
#include <deque>
#include <unordered_map>

#include "engine/Application.h"

namespace vellicor::engine {

namespace {

// Names keep their number for as long as the process runs, so that classes may keep them as constants.
struct Names {
    // The keys of `Ids` are views into these strings. A deque doesn't move its elements when it
    // grows at the end; a vector would, and short texts would leave dangling keys.
    std::deque<std::string> Texts;
    std::unordered_map<std::string_view, int> Ids;
};
// Made at the first call, so names that are static constants elsewhere can be built during
// start-up.
Names& AllNames() {
    static Names names;
    return names;
}

}  // namespace

PropertyName::PropertyName(std::string_view name) {
    Names& all = AllNames();
    auto found = all.Ids.find(name);
    if (found != all.Ids.end()) {
        _id = found->second;
        return;
    }
    _id = static_cast<int>(all.Texts.size());
    all.Texts.emplace_back(name);
    // The key views the stored copy, since the caller's text may be gone soon.
    all.Ids.emplace(all.Texts.back(), _id);
}

const std::string& PropertyName::Text() const {
    return AllNames().Texts[static_cast<size_t>(_id)];
}

const Properties::Value* Properties::Find(PropertyName name) const {
    for (const Value& value : _values) {
        if (value.Name == name) return &value;
    }
    return nullptr;
}

// Inserts in order of id: 4 goes between 2 and 5. Sets filled in a different order thus still
// compare equal. An insertion invalidates pointers from `Find`.
Properties::Value& Properties::Place(PropertyName name) {
    Changed();
    auto place = std::ranges::lower_bound(_values, name.Id(), {}, [](const Value& value) { return value.Name.Id(); });
    if (place != _values.end() && place->Name == name) return *place;
    return *_values.insert(place, Value{.Name = name});
}

void Properties::Changed() {
    if (Application* application = Application::Running()) application->MarkChanged();
}

Vec4 Properties::GetVector(PropertyName name) const {
    const Value* value = Find(name);
    return value ? value->Numbers : Vec4{};
}

void Properties::SetVector(PropertyName name, Vec4 value) {
    // A zero for an absent name is still stored, and so overrides the material's value.
    if (const Value* there = Find(name); there && there->Numbers == value) return;
    Place(name).Numbers = value;
}

Color Properties::GetColor(PropertyName name) const {
    Vec4 value = GetVector(name);
    return {value.x, value.y, value.z, value.w};
}

std::shared_ptr<Texture> Properties::GetTexture(PropertyName name) const {
    const Value* value = Find(name);
    return value ? value->Picture : nullptr;
}

void Properties::SetTexture(PropertyName name, std::shared_ptr<Texture> value) {
    if (const Value* there = Find(name); there && there->Picture == value) return;
    Place(name).Picture = std::move(value);
}

void Properties::SetMatrix(PropertyName name, const Transform3& value) {
    const Value* there = Find(name);
    // Without `HasMatrix`, a first matrix equal to the default one would be taken as already set.
    if (there && there->HasMatrix && there->Matrix.right == value.right && there->Matrix.up == value.up &&
        there->Matrix.forward == value.forward && there->Matrix.origin == value.origin) {
        return;
    }
    Value& place = Place(name);
    place.Matrix = value;
    place.HasMatrix = true;
}

bool Properties::Value::operator==(const Value& other) const {
    return Name == other.Name && Numbers == other.Numbers && Picture == other.Picture && HasMatrix == other.HasMatrix &&
           (!HasMatrix || (Matrix.right == other.Matrix.right && Matrix.up == other.Matrix.up &&
                           Matrix.forward == other.Matrix.forward && Matrix.origin == other.Matrix.origin));
}

}  // namespace vellicor::engine
