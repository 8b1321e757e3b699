#!/usr/bin/env bash
# Makes docs/skills.png. It shows four moments of the skill of every gun skin, from 13 to 16 m away, as in a window of 1280x720.
# With a WORD, only the skins whose name contains it are drawn anew. This only works if the sheet shows the skins that the game has
# now. Otherwise the new pictures stay in build/look/skills.
# The script needs ImageMagick and a built test_skills, which it looks for in ORVALE_BIN (default: build/dev/bin).
set -euo pipefail
cd "$(dirname "$0")/.."
shots=build/look/skills
sheet=docs/skills.png
export ORVALE_SWEEP_DAY=  # empty: the test draws all skins, not only a part of them
rm -rf $shots
mkdir -p $shots

table=assets/Config/AllItem/ConfigWeaponSkinExtend.txt
skins=$(tail -n +2 $table | cut -f1,2 | md5sum | cut -c1-32)  # the sheet stores this as its comment
if [ -n "${1:-}" ] && [ "$(identify -format %c $sheet)" != "$skins" ]; then
    echo "The skins have changed since $sheet was made. The new pictures stay in $shots." \
        "Run this script without a word to make a new sheet." >&2
    sheet=
fi

for part in 0 1 2; do
    GTEST_TOTAL_SHARDS=3 GTEST_SHARD_INDEX=$part SDL_VIDEODRIVER=offscreen "${ORVALE_BIN:-build/dev/bin}/test_skills" \
        --gtest_also_run_disabled_tests --gtest_filter="*SitsForItsPictures/*${1:-}*" --gtest_brief=1 |
        grep -E 'PASSED|FAILED' &
done
wait

wide=904 high=162 cell=0
drawn=()
while IFS=$'\t' read -r gun index skill; do
    name=${gun}_${index}_${skill%%:*}
    place=+$((cell % 2 * wide + 4))+$((cell / 2 * high))
    cell=$((cell + 1))
    [ -f "$shots/$name-0.png" ] || continue
    convert "$shots/$name"-[0-3].png -gravity center -crop 448x280+0-10 +repage -resize 50% +append \
        -background white -gravity south -splice 0x20 -pointsize 13 -annotate +0+3 "${skill%%:*} ($gun $index)" "$shots/$name.png"
    drawn+=(-page "$place" "$shots/$name.png")
done < <(tail -n +2 $table)
[ -n "$sheet" ] || exit 0

if [ -n "${1:-}" ]; then
    sheet_before=(-page +0+0 $sheet) colours=(-remap $sheet)
else
    sheet_before=(-size $((2 * wide))x$(((cell + 1) / 2 * high)) xc:white) colours=(-colors 64)
fi
convert "${sheet_before[@]}" "${drawn[@]}" -flatten +dither "${colours[@]}" -set comment "$skins" png8:$shots/sheet.png
mv $shots/sheet.png $sheet
