// Shows how a level picture will look, for whoever draws one: needs rsvg-convert, ImageMagick and `npm ci` in tools/art.
//   node tools/preview/picture.mjs assets/levels/1-picnic.json /tmp/out
// writes out/<name>.png (the finished picture) and out/<name>-pieces.png (each stage, each piece as the deck shows it),
// and names the pieces that are hard to find: hidden, cut by the border, small, or drawn twice.
import fs from 'fs';
import path from 'path';
import { execFileSync } from 'child_process';

const here = path.dirname(new URL(import.meta.url).pathname);
const art = JSON.parse(fs.readFileSync(path.join(here, '../art/node_modules/@iconify-json/noto/icons.json')));
const svg = (width, height, body, view = `0 0 ${width} ${height}`) =>
    `<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" width="${width}" ` +
    `height="${height}" viewBox="${view}">${body}</svg>`;
const render = (text) => execFileSync('rsvg-convert', ['--unlimited'], { input: text, maxBuffer: 1 << 28 });

function drawing(object) {
    if (object.svg) return { body: object.svg.join('\n'), box: object.box };
    const icon = art.icons[object.art] ?? art.icons[art.aliases[object.art]?.parent];
    if (!icon) throw new Error(`no drawing is called ${object.art}`);
    return { body: icon.body, box: [icon.width ?? art.width, icon.height ?? art.height] };
}

// `at` is the middle of the object's foot; it turns about the middle of its box, after it was flipped.
function place(object) {
    const { body, box } = drawing(object);
    const scale = object.size / box[0];
    const middle = [object.at[0], object.at[1] - (box[1] * scale) / 2];
    return `<g transform="translate(${middle}) rotate(${object.turn ?? 0}) scale(${object.flip ? -scale : scale} ${scale}) ` +
        `translate(${-box[0] / 2} ${-box[1] / 2})"><svg width="${box[0]}" height="${box[1]}" ` +
        `viewBox="0 0 ${box}">${body}</svg></g>`;
}

function mask(object, grid) {
    const png = render(svg(grid, grid, place(object), '-250 -250 1500 1500'));
    return execFileSync('convert', ['png:-', '-alpha', 'extract', '-depth', '8', 'gray:-'], { input: png, maxBuffer: 1 << 28 });
}

function complain(picture) {
    const grid = 375, unit = 1500 / grid;
    const masks = picture.objects.map((object) => mask(object, grid));
    const seen = new Set(), ids = new Set();
    picture.objects.forEach((object, index) => {
        let left = grid, right = 0, top = grid, bottom = 0, all = 0, inside = 0, free = 0;
        for (let y = 0; y < grid; ++y)
            for (let x = 0; x < grid; ++x) {
                if (masks[index][y * grid + x] < 128) continue;
                ++all;
                left = Math.min(left, x), right = Math.max(right, x), top = Math.min(top, y), bottom = Math.max(bottom, y);
                const margin = 250 / unit;
                if (x < margin || y < margin || x >= grid - margin || y >= grid - margin) continue;
                ++inside;
                if (!masks.some((other, above) => above > index && other[y * grid + x] >= 128)) ++free;
            }
        const name = object.art ?? object.name ?? 'drawn', notes = [];
        const size = Math.max(right - left, bottom - top) * unit;
        if (inside < all * 0.93) notes.push(`${Math.round(100 - (100 * inside) / all)}% beyond the border`);
        if (free < inside * 0.78) notes.push(`${Math.round(100 - (100 * free) / inside)}% hidden`);
        if (size < 95) notes.push(`small: ${Math.round(size)}`);
        if (seen.has(name)) notes.push('drawn twice');
        if (ids.has(object.id)) notes.push('its id is taken');
        seen.add(name), ids.add(object.id);
        if (notes.length) console.log(`${object.id} ${name}: ${notes.join(', ')}`);
    });
}

const [file, folder = '/tmp/pictures'] = process.argv.slice(2);
const picture = JSON.parse(fs.readFileSync(file));
const name = path.basename(file, '.json');
const background = picture.background.join('\n');
const stages = Math.max(...picture.objects.map((object) => object.stage));
const until = (stage) => background + picture.objects.filter((object) => object.stage <= stage).map(place).join('');
fs.mkdirSync(folder, { recursive: true });

const whole = until(stages) + (picture.extras ?? []).map(place).join('');
fs.writeFileSync(path.join(folder, `${name}.png`), render(svg(1000, 1000, whole)));

const side = 440, deck = 115, perRow = 12;
let sheet = '';
for (let stage = 0; stage < stages; ++stage)
    sheet += `<svg x="${(stage % 3) * (side + 10)}" y="${Math.floor(stage / 3) * (side + 10)}" width="${side}" ` +
        `height="${side}" viewBox="0 0 1000 1000">${until(stage)}</svg>`;
const pieces = Math.ceil(stages / 3) * (side + 10);
picture.objects.forEach((object, index) => {
    const { box } = drawing(object), longest = object.size * Math.max(1, box[1] / box[0]);
    const scale = Math.min(0.67, (deck - 10) / longest);
    const centre = [(index % perRow + 0.5) * deck, pieces + (Math.floor(index / perRow) + 0.5) * deck];
    const foot = object.size * box[1] / box[0] / 2;
    sheet += `<g transform="translate(${centre}) scale(${scale})">${place({ ...object, at: [0, foot] })}</g>`;
});
const height = pieces + Math.ceil(picture.objects.length / perRow) * deck;
fs.writeFileSync(path.join(folder, `${name}-pieces.png`),
    render(svg(perRow * deck, height, `<rect width="100%" height="100%" fill="#D4BFAF"/>${sheet}`)));
console.log(`${picture.objects.length} pieces in ${stages} stages`);
complain(picture);
