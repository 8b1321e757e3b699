#!/usr/bin/env bash
# Makes docs/kinds.png. It shows every enemy of the missions from 20 m away, as large as in a window of 1280x720, and from 4 m away.
# With the word "bosses", the script makes docs/bosses.png instead, with the bosses from 30 m and 8 m away.
# It needs ImageMagick and a built test_zombies, which it looks for in ORVALE_BIN (default: build/dev/bin).
set -euo pipefail
cd "$(dirname "$0")/.."
sheet=kinds far=20 near=4 far_crop=90x130+0+0 near_crop=600x680+0+0 height=130 width=8
[ "${1:-}" = bosses ] && sheet=bosses far=30 near=8 far_crop=170x160+0-30 near_crop=860x720+0+0 height=160 width=3
shots=build/look/$sheet
mkdir -p "$shots"

for part in 0 1 2; do
    GTEST_TOTAL_SHARDS=3 GTEST_SHARD_INDEX=$part SDL_VIDEODRIVER=offscreen "${ORVALE_BIN:-build/dev/bin}/test_zombies" \
        --gtest_also_run_disabled_tests --gtest_filter="*SitsForItsPictures${sheet#kinds}/*" --gtest_brief=1 |
        grep -E 'PASSED|FAILED' &
done
wait

tiles=()
while IFS=$'\t' read -r row _ name _; do
    [ -f "$shots/$row-$near.png" ] || continue
    convert \( "$shots/$row-$far.png" -gravity center -crop $far_crop +repage \) \
        \( "$shots/$row-$near.png" -gravity center -crop $near_crop +repage -resize x$height \) +append "$shots/$row.png"
    tiles+=(-label "$row $name" "$shots/$row.png")
done < <(sort -n assets/Config/Zombie/ConfigZombie/*.txt | awk -F'\t' '!shown[$2, $14, $15]++')  # one row for each combination of kind, level and gear
montage "${tiles[@]}" -tile ${width}x -geometry +3+3 -pointsize 14 png:- | convert - +dither -colors 128 png8:docs/$sheet.png
