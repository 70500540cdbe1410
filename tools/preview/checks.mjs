// Finds the pieces of a picture that a player would have trouble with.
import { execFileSync } from 'child_process';
import path from 'path';
import { fileURLToPath } from 'url';
import { artFile, opacities, place, render, svg } from './scene.mjs';

const Rim = 60;          // of 1,000: the zoom on the finished picture cuts this much off each side
const MostInRim = 0.01;  // the tip of a tail may reach into it
const MostHidden = 0.22;
const LeastSize = 110;   // the deck never enlarges a piece
const LeastExtent = 95;  // of what is visible of a drawing, which seldom fills its box

// Objects are measured on a grid that reaches beyond the picture.
const Cells = 300, Unit = 4, Beyond = 100;

// Returns for each object the cells that it covers.
function cover(objects) {
    const view = `${-Beyond} ${-Beyond} ${Cells * Unit} ${Cells * Unit}`;
    const column = objects.map((object, index) =>
        `<svg y="${index * Cells}" width="${Cells}" height="${Cells}" viewBox="${view}">${place(object)}</svg>`);
    const opacity = opacities(render(svg(Cells, Cells * objects.length, column.join(''))));
    return objects.map((_, index) => {
        const cells = [];
        for (let cell = 0; cell < Cells * Cells; ++cell) if (opacity[index * Cells * Cells + cell] >= 128) cells.push(cell);
        return cells;
    });
}

const across = (cell) => (cell % Cells + 0.5) * Unit - Beyond;
const down = (cell) => (Math.floor(cell / Cells) + 0.5) * Unit - Beyond;
const isInRim = (cell) => [across(cell), down(cell)].some((at) => at < Rim || at > 1000 - Rim);
const span = (values) => Math.max(...values) - Math.min(...values) + Unit;
const percent = (share) => `${Math.round(100 * share)} %`;

let packer;
function buildPacker() {
    const project = fileURLToPath(new URL('../..', import.meta.url));
    execFileSync('tools/build', ['play', 'vellicor_pack'], { cwd: project, stdio: ['ignore', 'ignore', 'inherit'] });
    return path.join(project, 'build/play/tools/assets/vellicor_pack');
}

// Returns pairs of ids: pieces that look the same until they are placed. The packer draws their lines, so it compares them.
function findTwins(file) {
    packer ??= buildPacker();
    const pairs = execFileSync(packer, ['twins', file, fileURLToPath(artFile)]).toString();
    return [...pairs.matchAll(/(\d+) (\d+)/g)].map((pair) => pair.slice(1).map(Number));
}

// Returns one line for each object that has a flaw.
export function flaws(scene, file) {
    const objects = [...scene.objects, ...(scene.extras ?? [])], covered = cover(objects), twins = findTwins(file);
    const topmost = new Int16Array(Cells * Cells);
    scene.objects.forEach((_, index) => covered[index].forEach((cell) => (topmost[cell] = index)));
    const nameOf = (object) => object.art ?? object.name;

    return objects.flatMap((object, index) => {
        const cells = covered[index], share = (test) => cells.filter(test).length / cells.length, notes = [];
        const inRim = share(isInRim);
        if (inRim > MostInRim) notes.push(`${percent(inRim)} of it lie in the outer ${percent(Rim / 1000)}, which the zoom cuts off`);
        if (index < scene.objects.length) {
            const hidden = share((cell) => topmost[cell] !== index), earlier = objects.slice(0, index);
            const extent = Math.max(span(cells.map(across)), span(cells.map(down)));
            const longest = object.box ? object.size * Math.max(1, object.box[1] / object.box[0]) : object.size;
            if (hidden > MostHidden) notes.push(`${percent(hidden)} of it are hidden`);
            if (longest < LeastSize || extent < LeastExtent) notes.push('it is too small');
            if (earlier.some((other) => nameOf(other) === nameOf(object))) notes.push('it is drawn twice');
            if (earlier.some((other) => other.id === object.id)) notes.push('its id is taken');
            const twin = earlier.find((other) => twins.some(([one, two]) => one === other.id && two === object.id));
            if (twin) notes.push(`it has the same outline as ${twin.id} ${nameOf(twin)}`);
        }
        return notes.length ? [`${object.id ?? 'extra'} ${nameOf(object)}: ${notes.join(', ')}`] : [];
    });
}
