#pragma once

#include "stage/Container.h"

namespace corvex {

using namespace stage;

/// A message in a plain box that lies over the stage and works even while that stands still. Measured in points.
class BasicDialog : public Container {
public:
    /// A dimmed background also keeps the player from touching the game, until close().
    explicit BasicDialog(std::string_view message, bool dimBackground = false, bool allowClose = true);

    void close();

protected:
    void onConstruct() override;
    virtual void onClick() { close(); }

private:
    std::string _message;
    bool _isDimming;
    bool _canClose;
};

} // namespace corvex
