#pragma once

#include "base/Random.h"

#include <memory>
#include <random>

/// Decides all chance of a game under test by a seed, for as long as the result exists.
template <std::size_t... I>
std::unique_ptr<base::FixedRandom<base::PlainRandom>> fixLuck(std::mt19937& random, std::index_sequence<I...>)
{
    std::uniform_real_distribution<> number;
    const double numbers[] = {(static_cast<void>(I), number(random))...};
    return std::unique_ptr<base::FixedRandom<base::PlainRandom>>(
        new base::FixedRandom<base::PlainRandom>{numbers[I]...});
}
