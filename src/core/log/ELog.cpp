/*
 * Keeps the tag switches in a list that is searched from the front, and the declared tag names in
 * a sorted set of their own. Neither touches the other: switching a tag doesn't declare it, and
 * declaring one doesn't switch it on.
 */
#include "core/log/ELog.h"

#include <algorithm>
#include <set>

#include "core/di/ProjectContext.h"
#include "core/time/ETime.h"
#include "engine/Application.h"

namespace vellicor::core {

namespace {

struct DeclaredTags {
    std::set<std::string> Tags{ProjectContext::Tag, EServerTime::Tag};
};

}  // namespace

ELog& ELog::GetCurrent() {
    return App().Shared<ELog>();
}

void ELog::SetLogEnabled(const std::string& tag, bool isEnabled) {
    auto found = std::ranges::find(_logs, tag, &LogPair::Key);
    // Here found is the end, so a new tag is appended, while a known tag keeps its place and only
    // changes its value.
    if (found == _logs.end()) found = _logs.insert(found, {tag, isEnabled});
    found->Value = isEnabled;
}

bool ELog::IsLogEnabled(std::string_view tag) const {
    auto found = std::ranges::find(_logs, tag, &LogPair::Key);
    return found != _logs.end() && found->Value;
}

void ELog::Declare(const ELogAttribute& attribute) {
    App().Shared<DeclaredTags>().Tags.insert(attribute.Tags.begin(), attribute.Tags.end());
}

void ELog::UpdateLogTags(std::vector<std::string>& tags) {
    const std::set<std::string>& declared = App().Shared<DeclaredTags>().Tags;
    tags.assign(declared.begin(), declared.end());
}

}  // namespace vellicor::core
