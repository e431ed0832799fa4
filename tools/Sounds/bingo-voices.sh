#!/bin/sh
# Speaks the balls of bingo in the four languages: assets/Sound/bingo/LANGUAGE/NUMBER.mp3, all equally loud. Needs espeak-ng and ffmpeg; run it in the project's folder.
set -eu
speak() {
    voice=$1 folder=assets/Sound/bingo/$2 number=$3
    letter=$(echo BINGO | cut -c$(((number - 1) / 15 + 1)))
    [ "$voice" = ar ] && letter=
    raw=$(mktemp)
    espeak-ng -v "$voice" -s 145 -p 55 --stdout "$letter $number" | ffmpeg -v error -y -i - -af "silenceremove=start_periods=1:start_threshold=-45dB" -f wav "$raw"
    # Loudness is measured first: a filter that follows it left single words that nobody heard.
    mean=$(ffmpeg -nostdin -i "$raw" -af volumedetect -f null - 2>&1 | sed -n 's/.*mean_volume: \(.*\) dB/\1/p')
    ffmpeg -nostdin -v error -y -i "$raw" -af "volume='pow(10,(-21.5-($mean))/20)',alimiter=limit=0.7:level=false" -ar 24000 -ac 1 -b:a 32k -map_metadata -1 "$folder/$number.mp3"
    rm "$raw"
}
case ${1-} in
'') for voice in "en-us+f3 1" "ar 2" "es-419+f3 3" "pt-br+f3 4"; do for number in $(seq 75); do echo "$voice $number"; done; done | xargs -P 4 -L 1 "$0" ;;
*) speak "$@" ;;
esac
