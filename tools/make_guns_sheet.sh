#!/usr/bin/env bash
# Makes docs/guns.png. It shows the guns that shoot in a special way: in the player's hands, firing and hitting, as in a window of
# 1280x720. With a WORD, only the guns whose name contains it are drawn.
# The script needs ImageMagick and a built test_guns, which it looks for in ORVALE_BIN (default: build/dev/bin).
set -euo pipefail
cd "$(dirname "$0")/.."
shots=build/look/guns
mkdir -p $shots

SDL_VIDEODRIVER=offscreen "${ORVALE_BIN:-build/dev/bin}/test_guns" --gtest_also_run_disabled_tests \
    --gtest_filter="*SitsForItsPictures/*${1:-}*" --gtest_brief=1 | grep -E 'PASSED|FAILED'

tiles=()
for held in "$shots"/*-0-held.png; do
    gun=${held%-0-held.png}
    convert "$gun"-[0-2]-*.png -gravity south -crop 900x640+80+0 +repage -resize 34% +append "$gun.png"
    tiles+=(-label "$(basename "$gun")" "$gun.png")
done
montage "${tiles[@]}" -tile 2x -geometry +4+2 -pointsize 12 png:- | convert - +dither -colors 160 png8:docs/guns.png
