#pragma once

namespace zezuvuro {

/// What the app carries, so that something can be shown before anything is downloaded, or when nothing can be: texts
/// in several languages, a few pictures and fonts, and the layouts of the first screens and of the errors.
struct EmbeddedContent {
    /// At each full start, which has dropped everything. Throws when a file is missing or damaged.
    static void install();
};

} // namespace zezuvuro
