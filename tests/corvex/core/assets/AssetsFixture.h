#pragma once

#include "corvex/core/assets/AssetManager.h"
#include "corvex/Corvex.h"
#include "tests/support/LogRecorder.h"
#include "tests/support/TestDevice.h"

namespace corvex {

/// A game on a device with files of its own.
struct AssetsFixture : testing::Test {
    AssetsFixture()
    {
        assets = AssetManager::instance();
        assets->initialize();
    }

    void write(const std::string& path, std::string_view content) { device.resources->write(path, content); }
    void writePicture(const std::string& path)
    {
        write(path, device::encodePng({64, 32, std::vector<std::uint8_t>(8192)}));
    }
    /// A picture and what says where in it the sprites are.
    void writeAtlas(const std::string& name, const std::vector<std::string>& sprites)
    {
        writePicture(name + ".png");
        std::string xml = concat({"<TextureAtlas imagePath='", name.substr(name.rfind('/') + 1), ".png'>"});
        for (const std::string& sprite : sprites)
            xml += concat({"<SubTexture name='", sprite, "' x='0' y='0' width='8' height='8'/>"});
        write(name + ".xml", xml + "</TextureAtlas>");
    }

    /// How the load ended: "loaded", or the names of what failed.
    struct Outcome : Object {
        std::string text;
    };
    Ref<Outcome> load(const AssetBundle& bundle)
    {
        auto outcome = make<Outcome>();
        assets->load(outcome, bundle,
            {.onLoaded = {outcome, [&text = outcome->text] { text += "loaded "; }},
                .onError = {outcome, [&text = outcome->text](const std::vector<device::FailedFile>& failed) {
                                for (const device::FailedFile& file : failed)
                                    text += file.id + " ";
                            }}});
        return outcome;
    }
    std::string loadNow(const AssetBundle& bundle)
    {
        const Ref<Outcome> outcome = load(bundle);
        device.runUntil([&] { return !outcome->text.empty(); });
        return outcome->text;
    }

    device::TestDevice device;
    Runtime runtime{&device};
    Ref<AssetManager> assets;
};

} // namespace corvex
