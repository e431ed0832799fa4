using ChessGame;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Who plays now, for how much and by which rules.</summary>
public sealed class RebroadcastGameStart : Component
{
    const int Teams = 0, OneByOne = 1;

    [Bind] readonly Text text_gameType = null!;
    [Bind] readonly Text text_cost = null!;
    [Bind] readonly Image text_undo = null!;
    [Bind] readonly Image text_block = null!;
    [Bind] readonly ActiveSceneNodeByIndex vsActive = null!;
    [Bind] readonly HeadInfo[] pairs = [];
    [Bind] readonly HeadInfo[] singles = [];

    public void Refresh(LDRoomInfo roomInfo, List<FPlayerShowInfo> players)
    {
        text_gameType.Content = UILDRoomInfo.NameOf(roomInfo.roomType);
        text_cost.Content = Util.ToKMString(roomInfo.cost);
        Tick(text_undo, !roomInfo.IgnoreUndo);
        Tick(text_block, !roomInfo.IgnoreBlock);
        vsActive.Show(roomInfo.IsTeam ? Teams : OneByOne);
        if (roomInfo.IsTeam && roomInfo.TeamInfo is { } teams)
            Show(pairs, [.. new[] { teams.teamAPlayer1, teams.teamAPlayer2, teams.teamBPlayer1, teams.teamBPlayer2 }.Select(id => players.Find(player => player.Idx == id))]);
        else if (!roomInfo.IsTeam)
            Show(singles, players);
        else
            vsActive.Node.SetActive(false);
    }

    static void Tick(Image sign, bool isOn)
    {
        sign.Sprite = Pictures.Load(isOn ? "Textures/Icons/check-bold" : "Textures/Icons/x-bold");
        sign.Color = StyleSheet.Colour(isOn ? "leaf" : "coral");
    }

    static void Show(HeadInfo[] heads, IReadOnlyList<FPlayerShowInfo?> players)
    {
        foreach (var (place, head) in heads.Index())
        {
            var player = players.ElementAtOrDefault(place);
            head.Node.SetActive(player != null);
            if (player != null)
                head.Show(new PlayerShowInfo { fPlayerInfo = player }, player.noBroadcasting);
        }
    }
}
