#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <utility>

#include "storage/Bytes.h"

namespace vellicor::storage {

class AnalyticEvents;

// An open file.
class File {
public:
    // They throw std::system_error.
    static File Open(const std::string& path, int flags);
    void Write(ByteView bytes);
    Bytes ReadAll();

    File(File&& other) noexcept : _descriptor(std::exchange(other._descriptor, -1)) {}
    File& operator=(File&& other) noexcept {
        std::swap(_descriptor, other._descriptor);
        return *this;
    }
    ~File();

    int Descriptor() const { return _descriptor; }

private:
    explicit File(int descriptor) : _descriptor(descriptor) {}
    int _descriptor;
};

// The device's storage as a whole. Any thread.
class Disk {
public:
    Disk(std::function<int64_t()> askAvailableBytes, std::shared_ptr<AnalyticEvents> analytic)
        : _askAvailableBytes(std::move(askAvailableBytes)), _analytic(std::move(analytic)) {}
    virtual ~Disk() = default;

    int64_t GetAvailableBytes() const;  // without an answer from the device, more than anybody needs
    // Returns once the file's bytes, or the directory's names, would survive a loss of power.
    virtual void Flush(const File& file);

private:
    std::function<int64_t()> _askAvailableBytes;
    std::shared_ptr<AnalyticEvents> _analytic;
};

}  // namespace vellicor::storage
