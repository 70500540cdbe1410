#pragma once

#include <map>
#include <memory>
#include <vector>

#include "engine/Event.h"
#include "liveops/events/core/common/CommonEventPackageFileController.h"

namespace vellicor::events {

// Checks the content of one package. Its owner resets it when a broken package is fetched again.
class ICommonEventPackageValidator {
public:
    virtual ~ICommonEventPackageValidator() = default;
    virtual bool IsPackageValidated() const = 0;  // Validate has run
    virtual bool IsPackageValid() const = 0;
    virtual void Validate() = 0;
    Event<> Fail;  // Validate raises it
};

// Checks that several packages fit together.
class ICommonEventCrossValidator {
public:
    virtual ~ICommonEventCrossValidator() = default;
    virtual bool IsValidated() const = 0;
    virtual bool IsValid() const = 0;
    virtual void Validate() = 0;
    virtual void ResetInvalidState() = 0;
    Event<> Fail;
};

// The packages of one event, with their validators. The event calls Initialize and StartDownload; then
// AllowValidations once it wants to use the packages, SetNewUpdates with each later configuration, and StopDownload
// at its end.
class CommonEventPackagesController : public Object {
public:
    using Validators = std::map<EventPackageType, std::shared_ptr<ICommonEventPackageValidator>>;
    struct CrossValidator {
        std::shared_ptr<ICommonEventCrossValidator> Validator;
        std::vector<EventPackageType> Needs;  // it runs once these packages are valid
    };

    // Of two packages of one type, the first counts.
    void Initialize(Ref<SubControllerPackages> packages, const AnalyticsEventMeta& meta,
                    const EventPackageList& originalPackages, const EventPackageList& updatePackages,
                    Validators validators, std::vector<CrossValidator> crossValidators = {});

    Event<EventPackageType> PackageDownloaded;  // raised before the package is validated
    Event<PackageCallbackReason> DownloadFailReceived;
    Event<PackageCallbackReason> DownloadAttemptFailReceived;
    Event<> ValidationFailReceived;
    Event<> CrossValidationFailReceived;

    void StartDownload();
    void StopDownload();
    void RestartDownload();  // also forgets the earlier download errors
    void ForceRunLastAttempt();
    void SetNewUpdates(const EventPackageList& updatePackages);
    void RemovePackages();
    void AllowValidations();

    bool IsAllDownloadRequestFinished() const;
    bool IsAllDownloaded() const;
    bool IsHaveSpaceToDownload() const;
    bool IsAllValid() const { return IsAllPackagesValid() && IsAllCrossValid(); }
    bool IsAllPackagesValid() const;
    bool IsAllCrossValid() const;

    bool DownloadHasOfflineError() const { return _downloadErrors.Offline; }
    bool DownloadHasSpaceError() const { return _downloadErrors.Space; }
    bool DownloadHasOtherError() const { return _downloadErrors.Other; }
    bool ValidatorsHaveInvalid() const { return _validatorsHaveInvalid; }
    bool CrossValidatorsHaveInvalid() const { return _crossValidatorsHaveInvalid; }

    // These two return null for a type that the event lacks.
    CommonEventPackageFileController* GetPackageFileController(EventPackageType type) const;
    ICommonEventPackageValidator* GetPackageValidator(EventPackageType type) const;
    const std::vector<CrossValidator>& GetCrossValidators() const { return _crossValidators; }

protected:
    virtual void RemoveUpdate(const MasterConfigEventPackage& update);  // that is no longer configured

private:
    void AddFile(const MasterConfigEventPackage& package, const EventPackageList& updates,
                 const AnalyticsEventMeta& meta);
    void ForEachFile(void (CommonEventPackageFileController::*operation)());
    void OnPackageDownloaded(EventPackageType type);
    void OnDownloadProblemReceived(PackageCallbackReason reason);
    bool TryValidatePackage(EventPackageType type);  // returns true if it ran and passed
    void TryCrossValidateAll();

    Ref<SubControllerPackages> _packages;
    std::vector<std::shared_ptr<CommonEventPackageFileController>> _files;  // in the configuration's order
    Validators _validators;
    std::vector<CrossValidator> _crossValidators;
    struct {
        bool Offline = false, Space = false, Other = false;
    } _downloadErrors;
    bool _isValidationAllowed = false, _isStopped = false;
    bool _validatorsHaveInvalid = false, _crossValidatorsHaveInvalid = false;
};

}  // namespace vellicor::events
