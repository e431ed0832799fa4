using System.Globalization;
using GameHallV2;
using Vorna.Engine;

namespace Vorna;

/// <summary>A boat in the race, which sails to where its points have brought it.</summary>
public sealed class RaceLane : BaseBehaviour
{
    /// <summary>Heads begin beside their points.</summary>
    const float Start = 104, Way = 520;
    const int Medals = 3;

    static readonly string[] colours = ["yellow", "red", "green", "blue"];

    [Bind] readonly Node mine = null!;
    [Bind] readonly Node Player = null!;
    [Bind("Player/head")] readonly HeadInfo head = null!;
    [Bind] readonly Image boat = null!;
    [Bind] readonly Image user = null!;
    [Bind] readonly EmojiText.EmojiText txt_name = null!;
    [Bind("score/icon")] readonly Image icon = null!;
    [Bind] readonly Text txt_score = null!;
    [Bind] readonly Button rank = null!;
    [Bind("rank/medal")] readonly Image medal = null!;
    [Bind] readonly Node hock = null!;

    GameRankPlayerInfo? player;
    int shown;

    /// <summary>A medal was tapped: its place, and where it is.</summary>
    public Action<int, Node>? Asked { get; set; }

    protected override void OnCreated()
    {
        Bind(rank, () =>
        {
            if (player != null)
                Asked?.Invoke(player.NewRank, rank.Node);
        });
        if (head.GetComponent<Graphic>() == null)
            head.AddComponent<TouchArea>();
        head.Node.GetOrAddComponent<Button>().onClick.Add(head.OpenCard);
    }

    protected override void OnDisabled() => Player.KillTweens();

    /// <param name="arrived">Runs when the boat rests.</param>
    public void BindPlayerItem(GameRankPlayerInfo lane, int index, int goal, Action? arrived = null)
    {
        var isSame = player?.Idx == lane.Idx;
        player = lane;
        var isMine = lane.Idx == PlayerData.Inst.id;
        var score = Math.Min(lane.Score, goal);
        mine.SetActive(isMine);
        user.Fill = isMine ? "tag-saffron" : "#0A3F61DD";
        boat.Sprite = Pictures.Load($"Textures/Look/boat-{colours[index % colours.Length]}");
        icon.Sprite = Pictures.Load($"Textures/Look/piece-{colours[index % colours.Length]}");
        if (isMine)
            head.ShowMe();
        else
            head.Show(lane.Idx, lane.FaceUrl, moving: lane.GifAtlasInfo);
        txt_name.OptimizeName(lane.Name ?? "", 16, maxWidth: 300);
        txt_score.Content = score.ToString(CultureInfo.InvariantCulture);
        rank.Node.SetActive(lane.NewRank <= Medals);
        if (lane.NewRank <= Medals)
            medal.Sprite = Pictures.Load($"Textures/Emoji/medal{lane.NewRank}");
        hock.SetActive(lane.isFinish);
        Sail(isSame ? shown : 0, score, goal, arrived);
        shown = score;
    }

    void Sail(int from, int to, int goal, Action? arrived)
    {
        Player.KillTweens();
        Place((float)from / goal);
        if (from == to)
        {
            arrived?.Invoke();
            return;
        }
        Tweens.Value((float)from / goal, (float)to / goal, Math.Max(0.3f, (float)Math.Abs(to - from) / goal), Place).With(Eases.InOutSine).On(Player).Then(() => arrived?.Invoke());
    }

    void Place(float part) => Player.AnchoredPosition = Player.AnchoredPosition with { X = Start + Way * part };
}
