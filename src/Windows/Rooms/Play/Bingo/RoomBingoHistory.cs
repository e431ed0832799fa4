using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>The bingos that were played in the room.</summary>
public sealed class RoomBingoHistory : BaseBehaviour
{
    const int Heads = 3;

    [Bind] readonly List games = null!;
    [Bind] readonly Button leaveHistory = null!;

    List<BingoGameHistoryBrief>? datas;

    public Action<List<BingoGameHistoryMember>>? OnDetail { get; set; }

    /// <summary>By which people find a game again.</summary>
    public static string NumberOf(string? game) => TextFormat.Fill(LocalizationManager.GetLocalizationData("bingo_number"), (game ?? "").Replace("-", "", StringComparison.Ordinal));

    protected override void OnCreated()
    {
        Bind(leaveHistory, () => WindowMotion.Lower(Node));
        games.Rows(() => datas, static game => game.BingoId, (ListItem row, BingoGameHistoryBrief game) =>
        {
            row.Node.Find("when")!.GetComponent<Text>()!.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("bingo_bingos"), game.Members.Count);
            row.Node.Find("text_id")!.GetComponent<Text>()!.Content = NumberOf(game.BingoId);
            row.Node.Find("Top3")!.ShowRows([.. game.Members.Take(Heads)], static (head, member) => head.GetComponent<HeadInfo>()!.Show((int)member.UserId, member.UserImg, member.SkinId));
            row.GetComponent<Button>().AddClick(() => RoomLogic.Inst.RequestRoomBingoHistoryDetail(this, game.BingoId, reply => OnDetail?.Invoke(reply.Members)), true);
        });
    }

    protected override void OnEnabled()
    {
        datas = null;
        games.Refresh();
        RoomLogic.Inst.RequestRoomBingoHistory(this, reply =>
        {
            datas = reply.BingoLists;
            games.Refresh(fromTop: true);
        });
    }
}
