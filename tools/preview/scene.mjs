// Draws the scene texts of assets/levels the way the packer does, with rsvg-convert.
import { execFileSync } from 'child_process';
import fs from 'fs';
import zlib from 'zlib';

export const artFile = new URL('../art/node_modules/@iconify-json/noto/icons.json', import.meta.url);
if (!fs.existsSync(artFile)) {
    console.error('The drawings are missing: run tools/install first.');
    process.exit(1);
}
const art = JSON.parse(fs.readFileSync(artFile));

export const svg = (width, height, body, view = `0 0 ${width} ${height}`) =>
    `<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" width="${width}" ` +
    `height="${height}" viewBox="${view}">${body}</svg>`;

// Returns a PNG.
export function render(text) {
    try {
        return execFileSync('rsvg-convert', ['--unlimited'], { input: text, maxBuffer: 1 << 28 });
    } catch (error) {
        if (error.code !== 'ENOENT') throw error;
        console.error('rsvg-convert is missing: run tools/install first.');
        process.exit(1);
    }
}

export function drawing(object) {
    if (object.svg) return { body: object.svg.join('\n'), box: object.box };
    const icon = art.icons[object.art] ?? art.icons[art.aliases[object.art]?.parent];
    if (!icon) throw new Error(`no drawing is called ${object.art}`);
    return { body: icon.body, box: [icon.width ?? art.width, icon.height ?? art.height] };
}

// `at` is the middle of the object's foot; it turns about the middle of its box, after it was flipped.
export function place(object) {
    const { body, box } = drawing(object);
    const scale = object.size / box[0];
    const middle = [object.at[0], object.at[1] - (box[1] * scale) / 2];
    return `<g transform="translate(${middle}) rotate(${object.turn ?? 0}) scale(${object.flip ? -scale : scale} ${scale}) ` +
        `translate(${-box[0] / 2} ${-box[1] / 2})"><svg width="${box[0]}" height="${box[1]}" ` +
        `viewBox="0 0 ${box}">${body}</svg></g>`;
}

export const stages = (scene) => Math.max(...scene.objects.map((object) => object.stage));

// The picture after this stage.
export const until = (scene, stage) =>
    scene.background.join('\n') + scene.objects.filter((object) => object.stage <= stage).map(place).join('');

export const finished = (scene) => until(scene, stages(scene)) + (scene.extras ?? []).map(place).join('');

function paeth(left, above, corner) {
    const [a, b, c] = [above - corner, left - corner, left + above - 2 * corner].map(Math.abs);
    return a <= b && a <= c ? left : b <= c ? above : corner;
}

// Returns the opacity of each pixel of a PNG with four channels of eight bits, the top row first.
export function opacities(png) {
    const width = png.readUInt32BE(16), height = png.readUInt32BE(20), chunks = [];
    for (let at = 8; at < png.length; at += png.readUInt32BE(at) + 12)
        if (png.toString('latin1', at + 4, at + 8) === 'IDAT') chunks.push(png.subarray(at + 8, at + 8 + png.readUInt32BE(at)));
    const rows = zlib.inflateSync(Buffer.concat(chunks)), result = new Uint8Array(width * height);
    for (let y = 0, at = 0; y < height; ++y) {
        const row = y * (width * 4 + 1), filter = rows[row];
        for (let x = 0; x < width; ++x, ++at) {
            const left = x ? result[at - 1] : 0, above = y ? result[at - width] : 0;
            const corner = x && y ? result[at - width - 1] : 0;
            const guess = filter === 4 ? paeth(left, above, corner) : filter === 3 ? (left + above) >> 1
                : filter === 2 ? above : filter === 1 ? left : 0;
            result[at] = rows[row + 4 + x * 4] + guess;
        }
    }
    return result;
}
