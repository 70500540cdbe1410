#include "tools/packages/Records.h"

#include "engagement/gradual/GradualConditionsRecords.h"
#include "presentation/localization/marlo/MarloRecords.h"

namespace vellicor::tools {

namespace {

// The check is the client's own validator, so that a record that the game would throw away stops the build.
template <class T>
RecordKind Kind(std::function<std::string(const T&)> check = nullptr) {
    return {&ClassOf<T>(), [check](const void* record) { return check ? check(*static_cast<const T*>(record)) : ""; }};
}

}  // namespace

// A line a class. One of a higher layer also needs that layer in this folder's CMakeLists.txt.
const std::vector<RecordKind>& RecordKinds() {
    static const std::vector<RecordKind> kinds = {
        Kind<engagement::GradualConditionsMasterConfig>(&engagement::GradualConditionsMasterConfig::Check),
        Kind<presentation::MarloMainMetaModel>([](const auto& meta) { return meta.Files.empty() ? "no files" : ""; }),
        Kind<presentation::MarloFileContentModelHash>(),
        Kind<presentation::MarloFileContentModelString>(),
    };
    return kinds;
}

}  // namespace vellicor::tools
