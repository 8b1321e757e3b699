#!/usr/bin/env bash
# Makes docs/skills.png: four moments of every skill of a gun skin, 13 to 16 m away, as in a window of 1280x720.
# It needs ImageMagick, and test_skills in ORVALE_BIN (build/dev/bin). A word picks the skins whose name holds it.
set -euo pipefail
cd "$(dirname "$0")/.."
shots=build/look/skills
export ORVALE_SWEEP_DAY=  # all of them
mkdir -p $shots

for part in 0 1 2; do
    GTEST_TOTAL_SHARDS=3 GTEST_SHARD_INDEX=$part LP_NUM_THREADS=1 SDL_VIDEODRIVER=offscreen "${ORVALE_BIN:-build/dev/bin}/test_skills" \
        --gtest_also_run_disabled_tests --gtest_filter="*SitsForItsPictures/*${1:-}*" --gtest_brief=1 |
        grep -E 'PASSED|FAILED' &
done
wait

tiles=()
while IFS=$'\t' read -r gun index skill; do
    name=${gun}_${index}_${skill%%:*}
    [ -f "$shots/$name-0.png" ] || continue
    convert "$shots/$name"-[0-3].png -gravity center -crop 560x400+0-20 +repage -resize 34% +append "$shots/$name.png"
    tiles+=(-label "${skill%%:*} ($gun $index)" "$shots/$name.png")
done < assets/Config/AllItem/ConfigWeaponSkinExtend.txt
montage "${tiles[@]}" -tile 3x -geometry +4+2 -pointsize 12 png:- | convert - +dither -colors 120 png8:docs/skills.png
