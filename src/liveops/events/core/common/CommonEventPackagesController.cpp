/*
 * Runs the downloads and checks of an event's packages and merges the answers of single files and
 * validators into flags and events for the whole. Initialize creates one file controller per
 * package type and subscribes to it and to the validators. A finished file goes to
 * OnPackageDownloaded, which validates it if AllowValidations has been called; otherwise that call
 * does so later. Packages that newly pass lead to TryCrossValidateAll. Failures set a flag first
 * and are then passed on.
 */
#include "liveops/events/core/common/CommonEventPackagesController.h"

#include <algorithm>

#include "liveops/events/core/delivery/SubControllerPackages.h"

namespace vellicor::events {

void CommonEventPackagesController::Initialize(Ref<SubControllerPackages> packages, const AnalyticsEventMeta& meta,
                                               const EventPackageList& originalPackages,
                                               const EventPackageList& updatePackages, Validators validators,
                                               std::vector<CrossValidator> crossValidators) {
    _packages = packages;
    _validators = std::move(validators);
    _crossValidators = std::move(crossValidators);
    for (const MasterConfigEventPackage& package : originalPackages) {
        if (!GetPackageFileController(package.PackageType)) AddFile(package, updatePackages, meta);
    }
    for (const auto& [type, validator] : _validators) {
        // The flag is set first, so listeners already see it. RestartDownload leaves it set, as
        // that clears only the download errors.
        validator->Fail.AddCall(this, [this] {
            _validatorsHaveInvalid = true;
            ValidationFailReceived();
        });
    }
    for (const CrossValidator& cross : _crossValidators) {
        cross.Validator->Fail.AddCall(this, [this] {
            _crossValidatorsHaveInvalid = true;
            CrossValidationFailReceived();
        });
    }
}

void CommonEventPackagesController::AddFile(const MasterConfigEventPackage& package, const EventPackageList& updates,
                                            const AnalyticsEventMeta& meta) {
    const EventPackageType type = package.PackageType;
    const auto& file = _files.emplace_back(
        std::make_shared<CommonEventPackageFileController>(package, GetPackage(updates, type), _packages, meta));
    // The handler captures the type and not the file variable, a reference into a vector that the
    // next AddFile may reallocate.
    file->DownloadFinished.AddCall(this, [this, type] { OnPackageDownloaded(type); });
    file->ProblemReceived.Add(this, &CommonEventPackagesController::OnDownloadProblemReceived);
    file->ProblemAttemptReceived.AddCall(this, [this](PackageCallbackReason why) { DownloadAttemptFailReceived(why); });
    file->UpdateDropped.AddCall(this, [this](const MasterConfigEventPackage& update) { RemoveUpdate(update); });
}

CommonEventPackageFileController* CommonEventPackagesController::GetPackageFileController(EventPackageType type) const {
    const auto found =
        std::ranges::find(_files, type, [](const auto& file) { return file->MainPackage().PackageType; });
    return found == _files.end() ? nullptr : found->get();
}

ICommonEventPackageValidator* CommonEventPackagesController::GetPackageValidator(EventPackageType type) const {
    const auto found = _validators.find(type);
    return found == _validators.end() ? nullptr : found->second.get();
}

// ---- Downloads ----

// A file may answer at once, and the event may end on that answer.
void CommonEventPackagesController::ForEachFile(void (CommonEventPackageFileController::*operation)()) {
    // The copied list keeps the files alive during the loop, and self is tested before the member
    // because this object may be gone. If the first of three files answers at once and the event
    // calls StopDownload, the other two aren't started.
    const Ref<CommonEventPackagesController> self = this;
    for (const auto& file : std::vector(_files)) {
        if (!self || _isStopped) return;
        ((*file).*operation)();
    }
}

void CommonEventPackagesController::StartDownload() {
    _isStopped = false;
    ForEachFile(&CommonEventPackageFileController::StartDownload);
}

void CommonEventPackagesController::RestartDownload() {
    _isStopped = false;
    // Cleared before the files restart, since a file that fails at once records its new error
    // during the loop.
    _downloadErrors = {};
    ForEachFile(&CommonEventPackageFileController::RestartDownload);
}

void CommonEventPackagesController::ForceRunLastAttempt() {
    // After StopDownload this does nothing, because only StartDownload and RestartDownload clear
    // _isStopped.
    ForEachFile(&CommonEventPackageFileController::ForceRunLastAttempt);
}

void CommonEventPackagesController::StopDownload() {
    _isStopped = true;
    for (const auto& file : _files) file->StopDownload();
}

void CommonEventPackagesController::SetNewUpdates(const EventPackageList& updatePackages) {
    for (const auto& file : _files) {
        file->StartDownloadUpdates(GetPackage(updatePackages, file->MainPackage().PackageType));
    }
}

void CommonEventPackagesController::RemoveUpdate(const MasterConfigEventPackage& update) {
    _packages->RemovePackageUpdate(update);
}

void CommonEventPackagesController::RemovePackages() {
    for (const auto& file : _files) file->RemovePackage();
}

bool CommonEventPackagesController::IsAllDownloadRequestFinished() const {
    // Finished includes failed: with one file downloaded and one failed this is true, while
    // IsAllDownloaded is false. Without files both are true.
    return std::ranges::all_of(_files, &CommonEventPackageFileController::IsDownloadRequestFinished);
}

bool CommonEventPackagesController::IsAllDownloaded() const {
    return std::ranges::all_of(_files, &CommonEventPackageFileController::IsDownloaded);
}

bool CommonEventPackagesController::IsHaveSpaceToDownload() const {
    int64_t needed = 0;
    // Only missing current files count, not updates. Of files of 50, 30 and 20 MB with the first
    // downloaded, 50 MB are needed, and exactly 50 MB free is enough.
    for (const auto& file : _files) needed += file->IsDownloaded() ? 0 : file->MainPackage().SizeBytes;
    return _packages->GetAvailableDiskMemoryBytes() >= needed;
}

void CommonEventPackagesController::OnDownloadProblemReceived(PackageCallbackReason reason) {
    switch (reason) {
        case PackageCallbackReason::NoSpace:
            _downloadErrors.Space = true;
            break;
        case PackageCallbackReason::NoInternet:
            _downloadErrors.Offline = true;
            break;
        default:
            _downloadErrors.Other = true;
    }
    DownloadFailReceived(reason);
}

// ---- Validation ----

void CommonEventPackagesController::OnPackageDownloaded(EventPackageType type) {
    PackageDownloaded(type);
    if (_isValidationAllowed && TryValidatePackage(type)) TryCrossValidateAll();
}

void CommonEventPackagesController::AllowValidations() {
    // A failed validation may lead the event to release this object, so it is held until the cross
    // validation is over.
    const auto heldDuringCall = weak_from_this().lock();
    _isValidationAllowed = true;
    bool isAnyValid = false;
    // The operator |= doesn't short-circuit, so the remaining packages are validated even after
    // one has passed.
    for (const auto& [type, validator] : _validators) isAnyValid |= TryValidatePackage(type);
    if (isAnyValid) TryCrossValidateAll();
}

bool CommonEventPackagesController::TryValidatePackage(EventPackageType type) {
    const CommonEventPackageFileController* file = GetPackageFileController(type);
    ICommonEventPackageValidator* validator = GetPackageValidator(type);
    // A package validated earlier gives false even if it passed, so only a fresh success triggers
    // the cross validation.
    if (!file || !file->IsDownloaded() || !validator || validator->IsPackageValidated()) return false;
    validator->Validate();
    return validator->IsPackageValid();
}

void CommonEventPackagesController::TryCrossValidateAll() {
    const auto isValid = [this](EventPackageType type) {
        const ICommonEventPackageValidator* validator = GetPackageValidator(type);
        return validator && validator->IsPackageValid();
    };
    for (const CrossValidator& cross : _crossValidators) {
        // With A and B in Needs and only A valid, the validator is skipped; once B passes, control
        // comes back here and it runs. A type without a validator never counts as valid, so a
        // cross validator that needs it doesn't run.
        if (!cross.Validator->IsValidated() && std::ranges::all_of(cross.Needs, isValid)) cross.Validator->Validate();
    }
}

bool CommonEventPackagesController::IsAllPackagesValid() const {
    return std::ranges::all_of(_validators, [](const auto& entry) { return entry.second->IsPackageValid(); });
}

bool CommonEventPackagesController::IsAllCrossValid() const {
    return std::ranges::all_of(_crossValidators,
                               [](const CrossValidator& cross) { return cross.Validator->IsValid(); });
}

}  // namespace vellicor::events
