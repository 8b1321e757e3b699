#!/usr/bin/env bash
# Makes docs/kinds.png: every enemy that a mission brings, at 20 m as large as in a window of 1280x720, and at 4 m.
# It needs ImageMagick, and test_zombies in ORVALE_BIN (build/dev/bin).
set -euo pipefail
cd "$(dirname "$0")/.."
shots=build/look/kinds
mkdir -p $shots

for part in 0 1 2; do
    GTEST_TOTAL_SHARDS=3 GTEST_SHARD_INDEX=$part LP_NUM_THREADS=1 SDL_VIDEODRIVER=offscreen "${ORVALE_BIN:-build/dev/bin}/test_zombies" \
        --gtest_also_run_disabled_tests --gtest_filter="*SitsForItsPictures/${1:-*}" --gtest_brief=1 |
        grep -E 'PASSED|FAILED' &
done
wait

tiles=()
while IFS=$'\t' read -r row _ name _; do
    [ -f "$shots/$row-4.png" ] || continue
    convert \( "$shots/$row-20.png" -gravity center -crop 90x130+0+0 +repage \) \
        \( "$shots/$row-4.png" -gravity center -crop 600x680+0+0 +repage -resize x130 \) +append "$shots/$row.png"
    tiles+=(-label "$row $name" "$shots/$row.png")
done < assets/Config/Zombie/ConfigZombie.txt
montage "${tiles[@]}" -tile 8x -geometry +3+3 -pointsize 14 png:- | convert - +dither -colors 128 png8:docs/kinds.png
