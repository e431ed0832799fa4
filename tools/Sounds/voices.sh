#!/bin/sh
# Speaks in the four languages, all equally loud: the balls of bingo, assets/Sound/bingo/LANGUAGE/NUMBER.mp3, and what is said at the card party,
# assets/Sound/gambling/LANGUAGE/NAME.mp3. Needs espeak-ng and ffmpeg; run it in the project's folder, with "balls" or "cards" for one of them.
set -eu
# Loudness is measured first: a filter that follows it leaves single words that nobody hears.
speak() {
    voice=$1 file=$2 text=$3
    raw=$(mktemp)
    mkdir -p "$(dirname "$file")"
    espeak-ng -v "$voice" -s 145 -p 55 --stdout "$text" | ffmpeg -v error -y -i - -af "silenceremove=start_periods=1:start_threshold=-45dB" -f wav "$raw"
    mean=$(ffmpeg -nostdin -i "$raw" -af volumedetect -f null - 2>&1 | sed -n 's/.*mean_volume: \(.*\) dB/\1/p')
    ffmpeg -nostdin -v error -y -i "$raw" -af "volume='pow(10,(-21.5-($mean))/20)',alimiter=limit=0.7:level=false" -ar 24000 -ac 1 -b:a 32k -map_metadata -1 "$file"
    rm "$raw"
}
ball() {
    letter=$(echo BINGO | cut -c$((($3 - 1) / 15 + 1)))
    [ "$1" = ar ] && letter=
    speak "$1" "assets/Sound/bingo/$2/$3.mp3" "$letter $3"
}
# As it stands on the table meanwhile.
cards() {
    while IFS='|' read -r name en ar es pt; do
        speak en-us+f3 "assets/Sound/gambling/1/$name.mp3" "$en"
        speak ar "assets/Sound/gambling/2/$name.mp3" "$ar"
        speak es-419+f3 "assets/Sound/gambling/3/$name.mp3" "$es"
        speak pt-br+f3 "assets/Sound/gambling/4/$name.mp3" "$pt"
    done <<TEXTS
ready_go|Get ready!|استعدوا!|¡Prepárense!|Preparem-se!
start_game|Place your chips!|ضعوا الفيشات!|¡Pongan sus chips!|Façam suas apostas!
show_card|The cards turn!|تُكشف الأوراق!|¡Se abren las cartas!|As cartas se abrem!
big_winner|Best of the round!|الأفضل في الجولة!|¡Lo mejor de la ronda!|Melhor da rodada!
super_winner|Big win!|ربح كبير!|¡Gran premio!|Grande vitória!
lucky_star|Jackpot!|الجائزة الكبرى!|¡Premio mayor!|Jackpot!
TEXTS
}
case ${1-} in
'') "$0" balls && "$0" cards ;;
balls) for voice in "en-us+f3 1" "ar 2" "es-419+f3 3" "pt-br+f3 4"; do for number in $(seq 75); do echo "$voice $number"; done; done | xargs -P 4 -L 1 "$0" ball ;;
ball) shift && ball "$@" ;;
cards) cards ;;
*) echo "balls or cards" >&2 && exit 2 ;;
esac
