#include "corvex/core/assets/TextureReloader.h"

#include "corvex/events/Events.h"
#include "corvex/utils/Debugger.h"
#include "device/Device.h"
#include "stage/Texture.h"

namespace corvex {

TextureReloader::TextureReloader()
{
    Runtime::current().device().window->contextCreated.listen(method<&TextureReloader::onContextCreated>(this));
}

void TextureReloader::add(const Ref<stage::Texture>& texture, const std::string& address)
{
    texture->setSource([] { return device::Image(); }); // They come with the next reload.
    std::erase_if(_sources, [](const Source& source) { return !source.texture; });
    _sources.push_back({texture, address});
}

void TextureReloader::onContextCreated()
{
    if (_loader)
        _loader->dispose(); // The GPU has lost again what came back so far.
    _loader = make<device::FileLoader>(Runtime::current().device());
    _loader->fileLoaded.listen(method<&TextureReloader::onFileLoaded>(this));
    _loader->failed.listen(method<&TextureReloader::onFailed>(this));
    for (const Source& source : _sources)
        if (source.texture)
            _loader->add({.address = source.address, .kind = device::FileKind::image});
    _filesLeft = _loader->size();
    if (_filesLeft == 0)
        return;
    Debugger::log(this, Events::CONTEXT_RELOADING_STARTED);
    globalEvents()->dispatch(Events::CONTEXT_RELOADING_STARTED);
    _loader->start();
}

void TextureReloader::onFileLoaded(const std::string& address)
{
    Debugger::log(this, "Restoring texture [", address, "]");
    for (const Source& source : std::vector(_sources))
        if (Ref<stage::Texture> texture = source.texture.lock(); texture && source.address == address)
            guard([&] { texture->upload(*_loader->image(address)); });
    _loader->release(address);
    endIfDone();
}

void TextureReloader::onFailed(const std::vector<device::FailedFile>& failed)
{
    Debugger::logError(this, "Could not restore the texture ", failed.back().id, ": ", failed.back().error);
    endIfDone();
}

void TextureReloader::endIfDone()
{
    if (--_filesLeft > 0)
        return;
    Debugger::log(this, Events::CONTEXT_RELOADING_FINISHED);
    globalEvents()->dispatch(Events::CONTEXT_RELOADING_FINISHED);
}

void TextureReloader::onDispose()
{
    if (_loader)
        _loader->dispose();
    Object::onDispose();
}

} // namespace corvex
