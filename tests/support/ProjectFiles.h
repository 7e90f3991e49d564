#pragma once

#include <string>
#include <string_view>

/// The whole path of a file or folder in this working tree: projectFile("content/embedded").
std::string projectFile(std::string_view name);

/// The folder with the content as tools/pack makes it, only for reading. ./test packs it once for all its processes;
/// one that is started by hand packs at the first call.
const std::string& packedContent();
