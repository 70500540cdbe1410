/*
 * Describes why a module fell back to a default, with one struct for each reason but None. A
 * FallbackDelegate receives the data as a const IFallbackData&, tells the kind by GetCode and can
 * write it out by ToString without knowing the struct. Each struct takes its Code from
 * FallbackReason, so GetCode and the JSON give the same number.
 */
#pragma once

#include <cstdint>
#include <exception>
#include <functional>
#include <string>

namespace vellicor::core {

// These numbers go out in the JSON text, so changing one changes what its readers get.
enum class FallbackReason : int {
    None = 0,
    Storage = 10001,
    Network = 10002,
    Exception = 10003,
    Message = 10004,
    Server = 10005
};

// Why a module went on with a default. The text form is one line of JSON.
class IFallbackData {
public:
    // Virtual, so that deleting through the interface also frees the strings or the exception of
    // the struct behind it.
    virtual ~IFallbackData() = default;
    virtual int GetCode() const = 0;
    virtual std::string ToString() const = 0;
};

using FallbackDelegate = std::function<void(const IFallbackData&)>;

struct StorageFallbackData : IFallbackData {
    static constexpr int Code = static_cast<int>(FallbackReason::Storage);
    int64_t RequiredStorageSpace = 0;
    int64_t AvailableSpace = 0;
    int GetCode() const override { return Code; }
    std::string ToString() const override;
};

struct NetworkFallbackData : IFallbackData {
    static constexpr int Code = static_cast<int>(FallbackReason::Network);
    int GetCode() const override { return Code; }
    std::string ToString() const override;
};

struct ExceptionFallbackData : IFallbackData {
    static constexpr int Code = static_cast<int>(FallbackReason::Exception);
    // Shares ownership, so the exception lives at least as long as this data. Null gives an empty
    // message in the text.
    std::exception_ptr Exception;
    ExceptionFallbackData() = default;
    explicit ExceptionFallbackData(std::exception_ptr exception) : Exception(std::move(exception)) {}
    int GetCode() const override { return Code; }
    std::string ToString() const override;
};

struct MessageFallbackData : IFallbackData {
    static constexpr int Code = static_cast<int>(FallbackReason::Message);
    std::string Message;
    MessageFallbackData() = default;
    explicit MessageFallbackData(std::string message) : Message(std::move(message)) {}
    int GetCode() const override { return Code; }
    std::string ToString() const override;
};

struct ServerFallbackData : IFallbackData {
    static constexpr int Code = static_cast<int>(FallbackReason::Server);
    std::string Url;
    int ServerCode = 0;  // the response's status
    std::string Message;
    int Time1s = 0;  // whole seconds
    int GetCode() const override { return Code; }
    std::string ToString() const override;
};

}  // namespace vellicor::core
