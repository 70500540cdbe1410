/*
 * Reads single records of a Marlo package by the hash of their name, either out of a Kiv package
 * or out of separate asset files. Both ways answer with false and a message on failure, so a
 * caller can treat them alike.
 */
#include "presentation/localization/marlo/MarloDataProviders.h"

#include <algorithm>

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "net/kiv/KivProviders.h"
#include "presentation/localization/marlo/MarloRecords.h"

namespace vellicor::presentation {

bool MarloKivPackage::TryGetKivData(uint32_t dataHash, storage::Bytes& bytes, std::string& message) {
    net::KivFailMessage failure;
    auto input = std::visit([](const auto& package) { return net::KivInput(package); }, _package);
    bool isRead = net::KivSingleResourceProvider::TryGetBytes(input, dataHash, bytes, failure);
    // The message is written after a successful read as well, so only the returned value tells
    // whether there are bytes.
    message = failure.Reason == net::KivFailReason::PackageNotFound ? "file not exists" : failure.GetAsStringMessage();
    return isRead;
}

bool MarloFakeKiv::TryGetKivData(uint32_t dataHash, storage::Bytes& bytes, std::string& message) {
    bool isMeta = dataHash == net::HashValue::Hash(MarloMainMetaModel::ResourceName);
    auto element = std::ranges::find(BinFiles, dataHash, &MarloFakeKivElement::HashCode);
    if (!isMeta && element == BinFiles.end()) {
        message = BinFiles.empty() ? "BinFiles is null" : "File not found";
        return false;
    }
    // For the meta record `element` may be the end iterator, so `isMeta` has to be tested before
    // it is read.
    const std::string& path = isMeta ? MainMetaBinFile : element->BinFile;
    if (!App().GetAssets().HasFile(path)) {
        message = "File is null";
        return false;
    }
    std::string file = App().GetAssets().File(path);
    bytes.assign(file.begin(), file.end());
    return true;
}

}  // namespace vellicor::presentation
