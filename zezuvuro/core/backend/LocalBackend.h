#pragma once

#include "base/Value.h"

#include <string>
#include <string_view>
#include <vector>

namespace zezuvuro {

/// How a game gets into its backend. The secrets are never written to a log, a command line or an error.
struct BackendAccess {
    std::string address; ///< "http://127.0.0.1:8080/"
    std::string backendSecret;
    std::string giftBoxSecret;
    /// Addresses and keys of the services around that backend, each of which may be missing: "quentaUrl",
    /// "quentaAppId", "quentaAppSecret", "socialPlatformAppKey", "platformAppId", "platformAppUrl", "newVersionUrl",
    /// the store's "publicKey", and a record "gameSettings".
    base::Value services = base::Value::record();

    /// From "access.json", which a backend keeps in its data folder.
    static BackendAccess read(std::string_view json);
    /// The game that is running plays there.
    void use() const;
};

/// A backend for this game alone: a process on a free port that begins and ends with this object. It also ends when the
/// game crashes. What it keeps and serves lies in two folders; without a data folder it takes its usual one. With the
/// access.json of a friend's backend it keeps nothing: the farm is there.
class LocalBackend {
public:
    LocalBackend(
        const std::string& dataFolder, const std::string& contentFolder, const std::string& friendsAccess = "");
    ~LocalBackend();
    LocalBackend(const LocalBackend&) = delete;

    /// Waits until the backend is there: start it early and ask late. Throws its reason when it did not start.
    const BackendAccess& access();
    bool isRunning();
    /// Starts a new process if the old one has ended, and points the running game to its address. Sessions stay valid.
    /// Throws like access().
    void reviveIfEnded();
    int processId() const { return _process; }

private:
    void start();
    void stop();

    std::vector<std::string> _arguments;
    int _process = 0;
    int _life = -1; // It ends when this closes.
    int _output = -1;
    BackendAccess _access;
};

} // namespace zezuvuro
