#pragma once

namespace corvex {

/// How far a list is drawn beyond its edge: it gives a little when a finger pulls it there, or when a glide runs into
/// the edge, and swings back. In points; the list's own position stays within its edges.
class EdgeGive {
public:
    double offset() const { return _offset; }

    /// A finger is this far beyond the edge. 0 lets go.
    void pull(double distance);
    /// The edge has stopped content of this speed, in points per second.
    void hit(double speed);
    void advance(double seconds);

private:
    double _offset = 0;
    double _speed = 0;
    bool _isPulled = false;
};

} // namespace corvex
