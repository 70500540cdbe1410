#pragma once

#include <functional>
#include <string>
#include <vector>

#include "platform/transport/IAndroidNativeInvoker.h"

namespace vellicor::platform {

enum class SignInStatus : int32_t { Success = 0, InternalError = 1, Canceled = 2 };

enum class SavedGameRequestStatus : int32_t {
    Success = 1,
    TimeoutError = -1,
    InternalError = -2,
    AuthenticationError = -3,
    BadInputError = -4,
};

struct SavedGameMetadata {
    std::string Filename;
    int64_t LastModified = 0;  // Unix seconds
};

struct GamesAchievement {
    std::string Id;
    bool IsIncremental = false;
    int CurrentSteps = 0;
    bool IsUnlocked = false;
};

// The device's client of its games service: the player's account, with its saved games and achievements. Every
// answer comes on the main thread, after the call has returned; a request may also stay unanswered.
class IGamesClient : public NativeObject {
public:
    static constexpr const char* NativeClass = "com/talvenor/games/Games";  // its method "Activate" returns the client

    using SignInCallback = std::function<void(SignInStatus)>;
    using RequestCallback = std::function<void(SavedGameRequestStatus)>;
    using ReadCallback = std::function<void(SavedGameRequestStatus, std::vector<uint8_t> data)>;
    using ListCallback = std::function<void(SavedGameRequestStatus, std::vector<SavedGameMetadata> games)>;

    virtual bool IsAuthenticated() = 0;
    // A manual sign-in shows the device's own screen; the other kind is silent.
    virtual void Authenticate(bool isManually, SignInCallback callback) = 0;

    // A saved game must be opened before each of the three actions. One that does not exist yet opens without data.
    virtual void OpenSavedGame(const std::string& name, RequestCallback callback) = 0;
    virtual void ReadSavedGame(const std::string& name, ReadCallback callback) = 0;
    virtual void CommitSavedGame(const std::string& name, std::vector<uint8_t> data, RequestCallback callback) = 0;
    virtual void DeleteSavedGame(const std::string& name, RequestCallback callback) = 0;
    virtual void FetchAllSavedGames(ListCallback callback) = 0;  // in the order of their names

    // A failure gives an empty list.
    virtual void LoadAchievements(std::function<void(const std::vector<GamesAchievement>&)> callback) = 0;
    virtual void IncrementAchievement(const std::string& id, int steps, std::function<void(bool)> callback) = 0;
    virtual void UnlockAchievement(const std::string& id, std::function<void(bool)> callback) = 0;
    virtual void ShowAchievementsUI() = 0;
};

}  // namespace vellicor::platform
