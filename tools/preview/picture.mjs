// Shows how level pictures will look, for whoever draws one. It needs what `tools/install` installs.
//   node tools/preview/picture.mjs /tmp/out assets/levels/gallery/1-picnic.json
// writes <name>.png (the finished picture) and <name>-pieces.png (each stage, and each piece as the deck shows it).
//   node tools/preview/picture.mjs /tmp/out assets/levels/daily/*.json
// writes sheet-1.png and so on, with six pictures each.
// Both name the pieces that are hidden, small, drawn twice, cut off by the zoom or known by no outline of their own, and
// fail if there are any.
import fs from 'fs';
import path from 'path';
import { flaws } from './checks.mjs';
import { drawing, finished, place, render, stages, svg, until } from './scene.mjs';

const Gap = 10;

// Lays pictures out in rows of three.
function tiles(pictures, side) {
    const body = pictures.map((picture, index) =>
        `<svg x="${(index % 3) * (side + Gap)}" y="${Math.floor(index / 3) * (side + Gap)}" width="${side}" ` +
        `height="${side}" viewBox="0 0 1000 1000">${picture}</svg>`).join('');
    return { body, width: 3 * (side + Gap) - Gap, height: Math.ceil(pictures.length / 3) * (side + Gap) };
}

function piecesSheet(scene) {
    const slot = 112, perRow = 12;
    const top = tiles(Array.from({ length: stages(scene) }, (_, stage) => until(scene, stage)), 440);
    const deck = scene.objects.map((object, index) => {
        const { box } = drawing(object), height = object.size * box[1] / box[0];
        const scale = Math.min(0.67, (slot - Gap) / Math.max(object.size, height));
        const middle = [(index % perRow + 0.5) * slot, top.height + (Math.floor(index / perRow) + 0.5) * slot];
        return `<g transform="translate(${middle}) scale(${scale})">${place({ ...object, at: [0, height / 2] })}</g>`;
    });
    return svg(perRow * slot, top.height + Math.ceil(deck.length / perRow) * slot,
        `<rect width="100%" height="100%" fill="#D4BFAF"/>${top.body}${deck.join('')}`);
}

// The pictures are drawn one by one, because they use the same names for their gradients.
function contactSheet(scenes) {
    const side = 640;
    const image = (scene) => render(svg(side, side, finished(scene), '0 0 1000 1000')).toString('base64');
    const { body, width, height } =
        tiles(scenes.map((scene) => `<image width="1000" height="1000" href="data:image/png;base64,${image(scene)}"/>`), side);
    return svg(width, height, body);
}

const [folder, ...files] = process.argv.slice(2);
if (!files.length) {
    console.error('node tools/preview/picture.mjs FOLDER SCENE...');
    process.exit(2);
}
fs.mkdirSync(folder, { recursive: true });
const write = (name, text) => fs.writeFileSync(path.join(folder, `${name}.png`), render(text));

function read(file) {
    try {
        const scene = JSON.parse(fs.readFileSync(file));
        finished(scene);  // throws if it names an unknown drawing
        return scene;
    } catch (error) {
        console.error(`${file}: ${error.message}`);
        process.exit(1);
    }
}
const scenes = files.map(read);

if (scenes.length === 1) {
    const name = path.basename(files[0], '.json');
    write(name, svg(1000, 1000, finished(scenes[0])));
    write(`${name}-pieces`, piecesSheet(scenes[0]));
} else {
    for (let first = 0; first < scenes.length; first += 6) write(`sheet-${first / 6 + 1}`, contactSheet(scenes.slice(first, first + 6)));
}
scenes.forEach((scene, index) => {
    console.log(`${files[index]}: ${scene.objects.length} pieces in ${stages(scene)} stages`);
    for (const flaw of flaws(scene, files[index])) {
        console.log(`    ${flaw}`);
        process.exitCode = 1;
    }
});
