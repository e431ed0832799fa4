using System.Globalization;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>A seat at a hosted round of bingo, with the cards of whoever sits there.</summary>
public sealed class UIVipBingoRoomPlayerItem : HostedSeat
{
    [Bind("cards")] readonly Node cards = null!;
    [Bind("cards/text")] readonly Text count = null!;

    protected override bool IsBingo => true;

    protected override string Rules => "";

    public override void SetInfo(VipRoomData table, VipRoomPlayerData? seated, int seat, bool isOwn)
    {
        base.SetInfo(table, seated, seat, isOwn);
        cards.SetActive(seated != null);
        count.Content = (seated?.Cards ?? 0).ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>He says first with how many cards.</summary>
    protected override void SitDown()
    {
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIInvite);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIVipBingoJoinRoom, (room.createIdx, room.Degree, false));
    }
}
