#!/usr/bin/python3
"""Teaches the neural networks by which the app tells where a face belongs on a child's drawing.

    tools/faces/drawings.py 96000 build/faces
    tools/faces/train.py build/faces assets/Draw/face.weights 36 24 24

Each number at the end stands for a network, and for its minutes on eight cores, after some more in which the drawings
are photographed. That needs 18 GB, and Debian's python3-torch, python3-scipy, python3-gi-cairo and gir1.2-rsvg-2.0. The
first network begins anew, and each further one with what the last has learned. At first it learns in such haste that in
the end it errs elsewhere. Now and then it tells how it does on the first drawings, from which none learns. The app errs
less often: it asks all networks, about the mirror image, too, and takes a face for drawn only if they are sure.
"""
import ctypes
import os
import re
import sys
import time
import zlib
from itertools import chain
from multiprocessing import Pool, Process
from pathlib import Path

import cairo
import gi
import numpy as np
import torch
from scipy import ndimage
from torch.nn import functional
from torch.nn.utils.fusion import fuse_conv_bn_eval

gi.require_version('Rsvg', '2.0')
from gi.repository import Rsvg

# The app's games/frame/drawing/drawn_face.cpp has the same numbers, but for the channels. The weights tell it those.
SIDE = 192  # The drawing is looked at through a grid of so many cells a side,
ANSWER = 48  # and the answer has so many.
SEEN = 4  # Of each cell: red, green, blue and the paper itself.
CHANNELS = [SEEN, 24, 48, 72, 128, 128, 128]
LOOKS = 3  # At each grid but the finest.
SAID = 3  # Of each place: how likely a face belongs there, whether the child has drawn one, and how large it may be.
BREADTH = 1.9  # From eye to eye, in shares of that size.

CREAM = np.array([255, 247, 232]) / 255
RIM, BROADEST_RIM = SIDE / 32, SIDE / 7  # Of paper around the drawing. Thin figures get more than others.
WIDEST_GAP = SIDE // 12  # In an outline that counts as closed.
TESTS = 2000  # Drawings, the first ones.
WOBBLES = (0.04, 9), (0.015, SIDE // 2)  # A line's and a rough crayon's: at most about so many halves of the picture.
HASTE = 2e-3  # At most.
EYES = 0.04  # So near to drawn eyes, in shares of the picture.


def painted(svg, to_picture=cairo.Matrix()):
    """Red, green, blue and opacity, from 0 to 1."""
    surface = cairo.ImageSurface(cairo.Format.ARGB32, SIDE, SIDE)
    context = cairo.Context(surface)
    context.transform(to_picture)
    whole = Rsvg.Rectangle()
    whole.width = whole.height = SIDE
    Rsvg.Handle.new_from_data(svg.encode()).render_document(context, whole)
    return np.ndarray((SIDE, SIDE, 4), np.uint8, surface.get_data())[..., [2, 1, 0, 3]] / np.float32(255)


def cut_out(svg, rim):
    """The drawing on paper that is cut out around it, as the app gets it, and how its points came there."""
    rows, columns = np.nonzero(painted(svg)[..., 3])
    corner, size = np.array([columns.min(), rows.min()]), max(np.ptp(columns), np.ptp(rows)) + 1
    scale = (SIDE - 2 * rim - 2) / size
    offset = SIDE / 2 - scale * (corner + np.array([np.ptp(columns) + 1, np.ptp(rows) + 1]) / 2)
    ink = painted(svg, cairo.Matrix(scale, 0, 0, scale, *offset))
    to_ink = ndimage.distance_transform_edt(ink[..., 3] < 0.25)
    closed = ndimage.binary_fill_holes(np.pad(to_ink <= WIDEST_GAP, WIDEST_GAP))
    inside = ndimage.distance_transform_edt(closed)[WIDEST_GAP:-WIDEST_GAP, WIDEST_GAP:-WIDEST_GAP] > WIDEST_GAP
    paper = ndimage.binary_fill_holes((to_ink <= rim) | inside)[..., None]
    colour = ink[..., :3] + (1 - ink[..., 3:]) * CREAM * paper
    return np.concatenate([colour, np.maximum(paper, ink[..., 3:])], 2), lambda p: (p * SIDE * scale + offset) / SIDE


def inside_of(polygon, points):
    """How deep each point lies inside; less than 0 outside."""
    inside, nearest = np.zeros(len(points), bool), np.full(len(points), np.inf)
    for a, b in zip(polygon, np.roll(polygon, 1, 0)):
        if a[1] != b[1]:
            crossing = a[0] + (points[:, 1] - a[1]) * (b[0] - a[0]) / (b[1] - a[1])
            inside ^= ((a[1] > points[:, 1]) != (b[1] > points[:, 1])) & (points[:, 0] < crossing)
        along = np.clip((points - a) @ (b - a) / max((b - a) @ (b - a), 1e-9), 0, 1)
        nearest = np.minimum(nearest, np.linalg.norm(points - a - along[:, None] * (b - a), axis=1))
    return np.where(inside, nearest, -nearest)


def lesson(file):
    """A photograph, where a face belongs on it, whether it has one, and how large it may be; 0 if it has one."""
    svg = file.read_text()
    chance = np.random.default_rng(zlib.crc32(svg.encode()))
    picture, placed = cut_out(svg, max(RIM, chance.uniform(-BROADEST_RIM, BROADEST_RIM)))

    def points(name):
        found = re.search(f'data-{name}="([^"]*)"', svg)
        return placed(np.array(re.split('[ ,]+', found[1].strip()), float).reshape(-1, 2) / 512) if found else None

    cells = (np.stack(np.meshgrid(range(ANSWER), range(ANSWER)), -1).reshape(-1, 2) + 0.5) / ANSWER
    head, eyes = points('head'), points('eyes')
    depth = inside_of(head, cells) if eyes is None else EYES - np.linalg.norm(cells - eyes.mean(0), axis=1)
    place = depth * ANSWER + 0.5
    place = np.clip(place / max(1, place.max()), 0, 1)  # Best in the middle.
    has_face = eyes is not None and 'data-mouth="no"' not in svg
    if eyes is None:
        size = depth.max()
    else:
        size = 0 if has_face else np.linalg.norm(eyes[1] - eyes[0]) / BREADTH
    photograph = in_some_light(picture, chance)
    photograph = (photograph * 255).astype(np.uint8).transpose(2, 0, 1)
    return photograph, place.reshape(ANSWER, ANSWER), has_face, size


def in_some_light(picture, chance):
    """A lamp that shines from one side, a hand's shadow, grain, blur and noise; now and then nothing of all that."""
    strength = max(0, chance.uniform(-0.3, 1))
    colour, paper = picture[..., :3], picture[..., 3:]
    grain = 0.4 * strength * chance.random((SIDE // 2, SIDE // 2, 1)).repeat(2, 0).repeat(2, 1)
    colour = colour + grain * (CREAM * paper - colour)
    y, x = np.mgrid[-1:1:SIDE * 1j, -1:1:SIDE * 1j]
    angle, hand = chance.random() * 2 * np.pi, chance.uniform(-1.5, 1.5, 2)
    lamp = 1 - strength * chance.random(3) * [0.3, 0.35, 0.5]
    far = 0.6 * strength * chance.random() * (0.5 + (np.cos(angle) * x + np.sin(angle) * y) / 3)
    shadow = 0.5 * strength / (1 + np.exp(8 * np.hypot(x - hand[0], y - hand[1]) - 8))
    colour = colour * lamp * ((1 - far) * (1 - shadow))[..., None]
    colour += strength * (ndimage.uniform_filter(colour, (3, 3, 1)) - colour)
    colour += 0.04 * strength * chance.standard_normal(colour.shape) * paper
    return np.concatenate([colour.clip(0, 1), paper], 2)


def held_differently(pictures, places):
    """Mirrored, or not, and a little turned, stretched and shifted, with lines that wobble, and in other crayons."""
    def some():
        return torch.rand(len(pictures)) - 0.5

    angle, zoom = some() * 0.35, 1.1 + some() * 0.35
    width, height = zoom * (1 + some() * 0.25) * some().sign(), zoom
    turn = torch.stack([width * angle.cos(), -height * angle.sin(), some() * 0.16,
                        width * angle.sin(), height * angle.cos(), some() * 0.16], 1).view(-1, 2, 3)

    wobbles = [most * torch.rand(len(pictures), 1, 1, 1) * torch.randn(len(pictures), 2, cells, cells)
               for most, cells in WOBBLES]

    def turned(grids):
        where = functional.affine_grid(turn, grids.shape, align_corners=False)
        for wobble in wobbles:
            where = where + functional.interpolate(wobble, grids.shape[2:], mode='bicubic').permute(0, 2, 3, 1)
        return functional.grid_sample(grids, where, align_corners=False)

    crayons = torch.cat([torch.randperm(SEEN - 1), torch.tensor([SEEN - 1])])
    return turned(pictures)[:, crayons], turned(places), zoom


def some_of(lessons):
    """Each time, the drawings are seen in another way."""
    chosen = torch.randint(TESTS, len(lessons[0]), (32,))
    pictures, places, are_drawn, sizes = (each[chosen] for each in lessons)
    pictures, places, zoom = held_differently(pictures / 255, places)
    return pictures.to(memory_format=torch.channels_last), places, are_drawn, sizes / zoom


class Network(torch.nn.Module):
    """Halves the grid step by step, goes back up to the answer's, and each time remembers what it saw there."""

    def __init__(self):
        super().__init__()

        def step(before, after, stride=1):
            return torch.nn.Sequential(torch.nn.Conv2d(before, after, 3, stride, 1, bias=False),
                                       torch.nn.BatchNorm2d(after, momentum=0.01))

        self.down = torch.nn.ModuleList()
        for before, after in zip(CHANNELS, CHANNELS[1:]):
            again = [step(after, after) for _ in range(LOOKS - 1) if self.down]
            self.down.append(torch.nn.ModuleList([step(before, after, 2), *again]))
        self.up = torch.nn.ModuleList(step(*pair) for pair in zip(CHANNELS[:2:-1], CHANNELS[-2:1:-1]))
        self.answer = torch.nn.Conv2d(CHANNELS[2], SAID, 3, 1, 1)

    def forward(self, seen):
        kept = []
        for first, *again in self.down:
            seen = first(seen.relu())
            for step in again:
                seen = seen + step(seen.relu())
            kept.append(seen)
        for step, before in zip(self.up, kept[-2::-1]):
            seen = step(functional.interpolate(seen, scale_factor=2).relu()) + before
        return self.answer(seen.relu())

    def weights(self):
        """Each step's, in the order in which the app uses them."""
        for step in [*(fuse_conv_bn_eval(*step) for step in chain(*self.down, self.up)), self.answer]:
            yield step.bias.data
            yield step.weight.data.permute(2, 3, 1, 0)


def faults(answer, places, are_drawn, sizes):
    likely = functional.log_softmax(answer[:, 0].flatten(1), 1)
    missed = -torch.logsumexp(likely + places.flatten(1).clamp(min=1e-4).log(), 1).mean()
    drawn, size = (likely.exp().detach()[:, None] * answer[:, 1:].flatten(2)).sum(2).T
    misread = functional.binary_cross_entropy_with_logits(drawn, are_drawn)
    return missed + 2 * misread + ((size - sizes.clamp(min=0.01).log()).abs() * (sizes > 0)).mean()


def judge(network, pictures, places, are_drawn, sizes):
    """The shares of faces in the right place, of drawn faces that are seen, and of others taken for one."""
    with torch.no_grad():
        answer = torch.cat([network(some / 255) for some in pictures.split(100)])
    likely = functional.softmax(answer[:, 0].flatten(1), 1)
    around = functional.avg_pool2d(likely.view(-1, 1, ANSWER, ANSWER), 3, 1, 1)
    best = functional.avg_pool2d(around, 3, 1, 1).flatten(1).argmax(1)
    right = places.flatten(1).gather(1, best[:, None]) > 0
    seen = (likely * answer[:, 1].flatten(1)).sum(1) > 0
    return [float(share.float().mean()) for share in (right, seen[are_drawn > 0], seen[are_drawn == 0])]


def teach(network, lessons, start, seconds):
    """One of several that teach at once. None waits for the others, as the machine may have more to do."""
    torch.manual_seed(os.getpid())
    for setting, size in ((-1, 2 ** 30), (-3, 2 ** 25)):  # Keeps freed memory, which saves a tenth of the time.
        ctypes.CDLL(None).mallopt(setting, size)
    learning = torch.optim.AdamW(network.parameters(), weight_decay=0.02)
    while (way := (time.time() - start) / seconds) < 1:
        learning.param_groups[0]['lr'] = HASTE * min(20 * way, 1 - way)  # Soon quick, then ever more careful.
        pictures, *truth = some_of(lessons)
        with torch.autocast('cpu', torch.bfloat16):  # Faster, and exact enough.
            answer = network(pictures)
        learning.zero_grad()
        faults(answer.float(), *truth).backward()
        torch.nn.utils.clip_grad_norm_(network.parameters(), 5)
        learning.step()


def taught(network, lessons, minutes):
    """What it is after so much longer, as numbers."""
    network.train()
    start, seconds = time.time(), 60 * float(minutes)
    teachers = [Process(target=teach, args=(network, lessons, start, seconds)) for _ in range(os.cpu_count())]
    for teacher in teachers:
        teacher.start()
    network.eval()  # Only here. The teachers have begun to learn with it.
    for tenth in range(1, 11):
        time.sleep(max(0, start + seconds * tenth / 10 - time.time()))
        if tenth == 10:
            for teacher in teachers:
                teacher.join()
        print('{}0 %: {:.1%} right, {:.0%} of drawn faces seen, {:.1%} of others taken for one'.format(
            tenth, *judge(network, *(each[:TESTS] for each in lessons))), flush=True)
    numbers = [torch.tensor([len(CHANNELS), *CHANNELS]), *network.weights()]
    return b''.join(each.bfloat16().view(torch.int16).numpy().astype('<i2').tobytes() for each in numbers)


def main(folder, weights, *minutes):
    torch.set_num_threads(1)
    files = sorted(Path(folder).glob('*.svg'))
    lessons = [torch.empty(len(files), SEEN, SIDE, SIDE, dtype=torch.uint8),
               torch.empty(len(files), 1, ANSWER, ANSWER), torch.empty(len(files)), torch.empty(len(files))]
    with Pool() as pool:
        for i, parts in enumerate(pool.imap(lesson, files, 100)):
            for each, part in zip(lessons, parts):
                each[i] = torch.as_tensor(part)
    network = Network().to(memory_format=torch.channels_last).share_memory()
    with open(weights, 'wb') as file:
        for each in minutes:
            file.write(taught(network, lessons, each))
            file.flush()


if __name__ == '__main__':
    main(*sys.argv[1:])
