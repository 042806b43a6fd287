"""Lines and shapes, as lists of points.

A point is a complex number, x + y*1j with y downwards: adding moves it, multiplying turns it.
"""
from cmath import phase, rect
from math import pi, tau
from random import gauss


def oval(at, rx, ry=None, turn=0.0):
    return [at + rect(1, turn) * complex(rx * p.real, (ry or rx) * p.imag) for p in around(36, 1)]


def around(n, *radii, mess=0):
    """So many points all round, from the top, at these distances in turn."""
    points = [rect(radii[i % len(radii)], tau * i / n - pi / 2) for i in range(n)]
    return [p * complex(gauss(1, mess), gauss(0, mess)) for p in points] if mess else points


def between(root, tip, width):
    """An oval from here to there."""
    return oval((root + tip) / 2, abs(tip - root) / 2, width / 2, phase(tip - root))


def both(points, at=0):
    """A line or shape and its mirror image, to the right and to the left of this place."""
    return [at + p for p in points], [at - p.conjugate() for p in points]


def whole(half):
    """A closed line, of which this is the right half from top to bottom."""
    right, left = both(half)
    return right + left[-2:0:-1]


def box(at, width, height, top=1.0):
    """A box, its upper edge wider or narrower than the lower."""
    return [at + complex(x * width / 2, y * height / 2) for x, y in ((-top, -1), (top, -1), (1, 1), (-1, 1))]


def curve(points, closed=False):
    """A soft line through all points."""
    ring = points[-1:] + points + points[:2] if closed else points[:1] + points + points[-1:]
    soft = [b + ((c - a) * t + (2 * a - 5 * b + 4 * c - d) * t ** 2 + (3 * b - a - 3 * c + d) * t ** 3) / 2
            for a, b, c, d in zip(ring, ring[1:], ring[2:], ring[3:]) for t in (0, .2, .4, .6, .8)]
    return soft if closed else soft + points[-1:]


def tube(line, start, end=None):
    """A sausage around a line, so thick at its start and at its end."""
    line, left, right = dense(line, False), [], []
    for i, p in enumerate(line):
        ahead = line[min(i + 1, len(line) - 1)] - line[max(i - 1, 0)]
        side = ahead / (abs(ahead) or 1) * 1j * (start + ((end or start) - start) * i / len(line)) / 2
        left, right = left + [p + side], [p - side] + right
    return left + [line[-1] - side * 1j] + right


def dense(points, closed=True, step=8.0):
    """The same line with many points, its corners kept."""
    ends = points[1:] + points[:1] if closed else points[1:]
    out = []
    for a, b in zip(points, ends):
        n = int(abs(b - a) / step) + 1
        out += [a + (b - a) * i / n for i in range(n)]
    return out if closed else out + points[-1:]


def frame(points):
    """The corners of what a shape takes up, upper left and lower right."""
    xs, ys = [p.real for p in points], [p.imag for p in points]
    return complex(min(xs), min(ys)), complex(max(xs), max(ys))


def middle(shape):
    return sum(frame(shape)) / 2


def sized(shape, by):
    at = middle(shape)
    return [at + (p - at) * by for p in shape]


def across(shapes, y):
    """The stretches, [left, right], in which a level line runs through any of the shapes."""
    found, merged = [], []
    for shape in shapes:
        xs = sorted(a.real + (y - a.imag) * (b.real - a.real) / (b.imag - a.imag)
                    for a, b in zip(shape, shape[1:] + shape[:1]) if (a.imag > y) != (b.imag > y))
        found += zip(xs[::2], xs[1::2])
    for left, right in sorted(found):
        if merged and left < merged[-1][1]:
            merged[-1][1] = max(right, merged[-1][1])
        else:
            merged.append([left, right])
    return merged


def visible(line, covers):
    """The pieces of a line that no shape covers."""
    pieces = [[]]
    for p in line:
        if any(left < p.real < right for left, right in across(covers, p.imag)):
            pieces.append([])
        else:
            pieces[-1].append(p)
    return [piece for piece in pieces if len(piece) > 1]
