#include "stage/gpu/Gpu.h"

#include "device/Image.h"
#include "device/Window.h"

#include "base/Error.h"

#include <algorithm>
#include <iterator>
#include <string>

namespace stage {

namespace {

// view: scale and offset from the coordinates of the vertices to those of the picture.
constexpr const char* vertexShader = R"(
in vec2 position;
in vec2 textureCoords;
in vec4 color;
in vec4 effects;
in vec4 texels;
uniform vec4 view;
out vec2 at;
out vec4 tint;
flat out vec4 limits;
flat out vec3 addition;
flat out float saturation;
flat out int slot;
void main()
{
    int code = int(effects.a * 255.0 + 0.5);
    at = textureCoords;
    tint = color;
    limits = texels;
    addition = effects.rgb;
    saturation = float(code / 8) / 31.0;
    slot = code % 8;
    gl_Position = vec4(position * view.xy + view.zw, 0.0, 1.0);
}
)";

// Limits that lie the wrong way round mean none: the texture repeats.
// Mipmaps by themselves make small letters soft, so a somewhat larger one is read.
constexpr const char* fragmentHead = R"(
const float sharper = -0.7;
in vec2 at;
in vec4 tint;
flat in vec4 limits;
flat in vec3 addition;
flat in float saturation;
flat in int slot;
out vec4 pixel;
vec2 inTexture(vec2 point)
{
    return limits.x > limits.z ? point : clamp(point, limits.xy, limits.zw);
}
)";

constexpr const char* spriteShader = R"(
void main()
{
    vec2 point = inTexture(at);
    pixel = readTexture(point) * tint;
#ifdef EFFECTS
    pixel.rgb = min(pixel.rgb + addition * pixel.a, vec3(pixel.a));
    pixel.rgb = mix(vec3(dot(pixel.rgb, vec3(0.2126, 0.7152, 0.0722))), pixel.rgb, saturation);
#endif
}
)";

// A bell curve over 13 places; blur: the way from one to the next, and the strength.
constexpr const char* blurShader = R"(
uniform vec4 blur;
void main()
{
    float light = 0.0;
    float all = 0.0;
    for (int i = -6; i <= 6; ++i) {
        float weight = exp(-float(i * i) / 12.0);
        light += weight * readTexture(inTexture(at + blur.xy * float(i))).a;
        all += weight;
    }
    pixel = tint * min(1.0, blur.z * light / all);
}
)";

constexpr const char* attributes[] = {"position", "textureCoords", "color", "effects", "texels"};

} // namespace

Gpu::Gpu(const device::Window& window) : _gl(window), _isEmbedded(window.isEmbeddedGl())
{
    _gl.GetIntegerv(GL_MAX_TEXTURE_SIZE, &_maxTextureSize);
    _gl.PixelStorei(GL_UNPACK_ALIGNMENT, 2);

    _gl.GenVertexArrays(1, &_vertexArray);
    _gl.GenBuffers(1, &_vertexBuffer);
    _gl.GenBuffers(1, &_indexBuffer);
    _gl.BindVertexArray(_vertexArray);
    _gl.BindBuffer(GL_ARRAY_BUFFER, _vertexBuffer);
    _gl.BindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indexBuffer);
    const auto attribute = [&](unsigned index, int size, unsigned type, bool isNormalized, std::size_t offset) {
        _gl.EnableVertexAttribArray(index);
        _gl.VertexAttribPointer(index, size, type, isNormalized, sizeof(Vertex), reinterpret_cast<const void*>(offset));
    };
    attribute(0, 2, GL_FLOAT, false, offsetof(Vertex, x));
    attribute(1, 2, GL_FLOAT, false, offsetof(Vertex, u));
    attribute(2, 4, GL_UNSIGNED_BYTE, true, offsetof(Vertex, look.color));
    attribute(3, 4, GL_UNSIGNED_BYTE, true, offsetof(Vertex, look.effects));
    attribute(4, 4, GL_UNSIGNED_SHORT, true, offsetof(Vertex, look.texels));

    _gl.GenSamplers(static_cast<int>(_samplers.size()), _samplers.data());
    constexpr unsigned shrunk[] = {GL_NEAREST, GL_LINEAR, GL_LINEAR_MIPMAP_NEAREST, GL_LINEAR_MIPMAP_LINEAR};
    for (std::size_t i = 0; i < _samplers.size(); ++i) {
        const auto set = [&](unsigned name, unsigned value) {
            _gl.SamplerParameteri(_samplers[i], name, static_cast<int>(value));
        };
        set(GL_TEXTURE_MIN_FILTER, shrunk[i / 2]);
        set(GL_TEXTURE_MAG_FILTER, i / 2 == 0 ? GL_NEAREST : GL_LINEAR);
        set(GL_TEXTURE_WRAP_S, i % 2 == 0 ? GL_CLAMP_TO_EDGE : GL_REPEAT);
        set(GL_TEXTURE_WRAP_T, i % 2 == 0 ? GL_CLAMP_TO_EDGE : GL_REPEAT);
    }
    _whitePixel = upload({1, 1, {255, 255, 255, 255}}, false);
}

Gpu::~Gpu()
{
    if (_isAbandoned)
        return;
    std::ranges::copy(_textures->used, std::back_inserter(_textures->unused));
    endFrame();
    for (const auto& target : _targets) {
        _gl.DeleteFramebuffers(1, &target->framebuffer);
        _gl.DeleteTextures(1, &target->texture);
    }
    for (const Program& program : _programs)
        _gl.DeleteProgram(program.name);
    _gl.DeleteProgram(_blurProgram.name);
    _gl.DeleteSamplers(static_cast<int>(_samplers.size()), _samplers.data());
    _gl.DeleteBuffers(1, &_vertexBuffer);
    _gl.DeleteBuffers(1, &_indexBuffer);
    _gl.DeleteVertexArrays(1, &_vertexArray);
}

std::shared_ptr<GpuTexture> Gpu::upload(const device::Image& image, bool hasMipmaps)
{
    if (image.width > _maxTextureSize || image.height > _maxTextureSize)
        throw base::Error("A picture of ", image.width, " by ", image.height,
            " pixels is too large for these graphics: ", _maxTextureSize, " is the most.");
    unsigned name = 0;
    _gl.GenTextures(1, &name);
    auto texture = std::make_shared<GpuTexture>(name, hasMipmaps, _textures);
    _gl.ActiveTexture(GL_TEXTURE0);
    _gl.BindTexture(GL_TEXTURE_2D, name);
    const unsigned format = image.isCompact ? GL_RGB : GL_RGBA;
    _gl.TexImage2D(GL_TEXTURE_2D, 0, static_cast<int>(format), image.width, image.height, 0, format,
        image.isCompact ? GL_UNSIGNED_SHORT_5_6_5 : GL_UNSIGNED_BYTE, image.pixels.data());
    if (hasMipmaps)
        _gl.GenerateMipmap(GL_TEXTURE_2D);
    return texture;
}

RenderTarget& Gpu::borrowTarget(int width, int height)
{
    constexpr int step = 64; // So that a growing glow does not need a new one for every frame.

    for (const auto& target : _targets)
        if (!target->isInUse && target->width >= width && target->height >= height
            && target->width * target->height <= 4 * (width + step) * (height + step)) {
            target->isInUse = true;
            return *target;
        }
    auto target = std::make_unique<RenderTarget>();
    target->width = (width + step - 1) / step * step;
    target->height = (height + step - 1) / step * step;
    if (target->width > _maxTextureSize || target->height > _maxTextureSize)
        throw base::Error("These graphics cannot draw a picture of ", width, " by ", height, " pixels.");
    _gl.GenTextures(1, &target->texture);
    _gl.ActiveTexture(GL_TEXTURE0);
    _gl.BindTexture(GL_TEXTURE_2D, target->texture);
    _gl.TexImage2D(GL_TEXTURE_2D, 0, static_cast<int>(GL_RGBA), target->width, target->height, 0, GL_RGBA,
        GL_UNSIGNED_BYTE, nullptr);
    _gl.GenFramebuffers(1, &target->framebuffer);
    _gl.BindFramebuffer(GL_FRAMEBUFFER, target->framebuffer);
    _gl.FramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, target->texture, 0);
    if (const unsigned status = _gl.CheckFramebufferStatus(GL_FRAMEBUFFER); status != GL_FRAMEBUFFER_COMPLETE)
        throw base::Error("These graphics refuse to draw into a picture: ", status, ".");
    target->isInUse = true;
    return *_targets.emplace_back(std::move(target));
}

unsigned Gpu::compile(unsigned type, const std::string& source) const
{
    const unsigned shader = _gl.CreateShader(type);
    const char* text = source.c_str();
    _gl.ShaderSource(shader, 1, &text, nullptr);
    _gl.CompileShader(shader);
    int isGood = 0;
    _gl.GetShaderiv(shader, GL_COMPILE_STATUS, &isGood);
    if (!isGood) {
        char log[1000] = "";
        _gl.GetShaderInfoLog(shader, sizeof log, nullptr, log);
        throw base::Error("These graphics do not understand a shader: ", log);
    }
    return shader;
}

Gpu::Program Gpu::makeProgram(const std::string& main, std::size_t textures) const
{
    const std::string head =
        _isEmbedded ? "#version 300 es\nprecision highp float;\nprecision highp int;\n" : "#version 330\n";
    std::string read = "vec4 readTexture(vec2 point)\n{\n";
    std::string samplers;
    for (std::size_t i = 0; i < textures; ++i) {
        const std::string number = std::to_string(i);
        samplers += "uniform sampler2D texture" + number + ";\n";
        if (i + 1 < textures)
            read += "    if (slot == " + number + ") return texture(texture" + number + ", point, sharper);\n";
        else
            read += "    return texture(texture" + number + ", point, sharper);\n}\n";
    }

    Program program;
    program.name = _gl.CreateProgram();
    const unsigned shaders[] = {compile(GL_VERTEX_SHADER, head + vertexShader),
        compile(GL_FRAGMENT_SHADER, head + fragmentHead + samplers + read + main)};
    for (const unsigned shader : shaders)
        _gl.AttachShader(program.name, shader);
    for (unsigned i = 0; i < std::size(attributes); ++i)
        _gl.BindAttribLocation(program.name, i, attributes[i]);
    _gl.LinkProgram(program.name);
    for (const unsigned shader : shaders)
        _gl.DeleteShader(shader);
    int isGood = 0;
    _gl.GetProgramiv(program.name, GL_LINK_STATUS, &isGood);
    if (!isGood) {
        char log[1000] = "";
        _gl.GetProgramInfoLog(program.name, sizeof log, nullptr, log);
        throw base::Error("These graphics cannot put a shader together: ", log);
    }
    _gl.UseProgram(program.name);
    for (std::size_t i = 0; i < textures; ++i)
        _gl.Uniform1i(
            _gl.GetUniformLocation(program.name, ("texture" + std::to_string(i)).c_str()), static_cast<int>(i));
    program.view = _gl.GetUniformLocation(program.name, "view");
    program.blur = _gl.GetUniformLocation(program.name, "blur");
    return program;
}

const Gpu::Program& Gpu::use(const DrawList::Run& run)
{
    const bool isBlurring = run.blurStep != Point();
    Program& program =
        isBlurring ? _blurProgram : _programs[run.textureCount - 1 + (run.hasEffects ? DrawList::maxTextures : 0)];
    if (!program.name) {
        const std::string effects = run.hasEffects ? "#define EFFECTS\n" : "";
        program = isBlurring ? makeProgram(blurShader, 1) : makeProgram(effects + spriteShader, run.textureCount);
    }
    _gl.UseProgram(program.name);
    return program;
}

void Gpu::makeIndices(std::size_t quads)
{
    if (quads <= _indexedQuads)
        return;
    _indexedQuads = std::max<std::size_t>(4096, quads * 2);
    std::vector<std::uint32_t> indices;
    indices.reserve(_indexedQuads * 6);
    for (std::size_t quad = 0; quad < _indexedQuads; ++quad)
        for (const unsigned corner : {0, 1, 2, 1, 3, 2})
            indices.push_back(static_cast<std::uint32_t>(quad * 4 + corner));
    _gl.BufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<std::ptrdiff_t>(indices.size() * sizeof(std::uint32_t)),
        indices.data(), GL_STATIC_DRAW);
}

void Gpu::draw(const DrawList& list)
{
    _gl.BindVertexArray(_vertexArray);
    _gl.BindBuffer(GL_ARRAY_BUFFER, _vertexBuffer);
    makeIndices(list.quads);
    _gl.BufferData(GL_ARRAY_BUFFER, static_cast<std::ptrdiff_t>(list.quads * 4 * sizeof(Vertex)), list.vertices.data(),
        GL_STREAM_DRAW);
    _gl.Enable(GL_BLEND);
    _gl.BlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);

    for (std::size_t i = 0; i < list.passes.size(); ++i) {
        const DrawList::Pass& pass = list.passes[i];
        _gl.BindFramebuffer(GL_FRAMEBUFFER, pass.framebuffer);
        _gl.Viewport(pass.x, pass.y, pass.width, pass.height);
        if (pass.isClearing) {
            const auto channel = [&](int shift) { return static_cast<float>(pass.clearColor >> shift & 255) / 255; };
            _gl.ClearColor(channel(16), channel(8), channel(0), channel(24));
            _gl.Clear(GL_COLOR_BUFFER_BIT);
        }
        // The window has its first row at the bottom. Our own pictures have it at the top, like those from files.
        const float up = pass.framebuffer ? 1 : -1;
        const float scaleX = static_cast<float>(2 / pass.area.width);
        const float scaleY = static_cast<float>(2 / pass.area.height) * up;
        const float offsetX = -static_cast<float>(pass.area.x) * scaleX - 1;
        const float offsetY = -static_cast<float>(pass.area.y) * scaleY - up;

        const std::size_t end = i + 1 < list.passes.size() ? list.passes[i + 1].firstRun : list.runs.size();
        for (std::size_t at = pass.firstRun; at < end; ++at) {
            const DrawList::Run& run = list.runs[at];
            const Program& program = use(run);
            _gl.Uniform4f(program.view, scaleX, scaleY, offsetX, offsetY);
            if (run.blurStep != Point())
                _gl.Uniform4f(program.blur, static_cast<float>(run.blurStep.x), static_cast<float>(run.blurStep.y),
                    static_cast<float>(run.strength), 0);
            for (unsigned slot = 0; slot < run.textureCount; ++slot) {
                _gl.ActiveTexture(GL_TEXTURE0 + slot);
                _gl.BindTexture(GL_TEXTURE_2D, run.textures[slot].texture);
                _gl.BindSampler(slot, run.textures[slot].sampler);
            }
            _gl.DrawElements(GL_TRIANGLES, static_cast<int>(run.quads * 6), GL_UNSIGNED_INT,
                reinterpret_cast<const void*>(run.firstQuad * 6 * sizeof(std::uint32_t)));
        }
    }
    _gl.BindFramebuffer(GL_FRAMEBUFFER, 0);
}

void Gpu::endFrame()
{
    _gl.DeleteTextures(static_cast<int>(_textures->unused.size()), _textures->unused.data());
    _textures->unused.clear();
}

device::Image Gpu::read(const RenderTarget& target, int width, int height)
{
    device::Image image{width, height,
        std::vector<std::uint8_t>(static_cast<std::size_t>(width) * static_cast<std::size_t>(height) * 4)};
    _gl.BindFramebuffer(GL_FRAMEBUFFER, target.framebuffer);
    _gl.ReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
    _gl.BindFramebuffer(GL_FRAMEBUFFER, 0);
    return image;
}

} // namespace stage
