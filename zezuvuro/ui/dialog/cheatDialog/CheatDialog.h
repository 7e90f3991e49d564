#pragma once

#include "zezuvuro/ui/dialog/Dialog.h"

namespace zezuvuro {

/// The developers' buttons. Its layouts are in "embedded/cheats.layout", which only "debug" and "dev" register.
class CheatDialog : public Dialog {
public:
    /// Does nothing in other environments.
    static void open();

    void init() override;

private:
    struct Cheat;

    Ref<SpriteBase> makeButton(const Cheat& cheat);
};

/// Adds the typed amount of a currency, or removes a negative one. Layout "cheatCurrencyRow".
class CheatCurrencyRow : public SpriteBase {
public:
    void init() override;

private:
    void change(std::string_view currency, std::string_view item);
};

} // namespace zezuvuro
