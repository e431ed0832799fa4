using System.Globalization;
using ChatRoom;
using Vorna.Engine;
using Web;

namespace Vorna;

/// <summary>Everybody who gave something in a room during a game, the greatest first.</summary>
public sealed class UIWatchReceiveGiftDetails : PopupUIBase, IOpensWith<LiveGiftSenderRoomView>
{
    [Bind] readonly List view = null!;
    [Bind] readonly Text text_title = null!;
    [Bind] readonly Text text_conclusion = null!;
    [Bind] readonly Text text_diamond_income_tips = null!;
    [Bind] readonly Node gem = null!;
    [Bind] readonly Text text_total = null!;
    [Bind] readonly Button btn_confirm = null!;

    LiveGiftSenderRoomView resp_room_view = new();

    protected override void InitComponent()
    {
        view.Rows(() => resp_room_view.SenderTops, static sender => sender.UserId, static (WatchGiver row, LiveGiftSenderView sender) => row.Show(sender));
        Bind(btn_confirm, () => UIHelper.EnterChatRoom(resp_room_view.RoomId));
    }

    protected override void OnCloseBtnDown() => DestroyUIForm();

    public void Display(LiveGiftSenderRoomView shown)
    {
        text_title.Content = shown.PrettyId.ToString(CultureInfo.InvariantCulture);
        RoomNames.Find(shown.RoomId, this.WhileOpen<string>(name => text_title.Content = name));
        text_conclusion.Content = UIWatchReceiveGift.Conclusion(shown);
        text_diamond_income_tips.Content = UIWatchReceiveGift.Worth(shown);
        text_diamond_income_tips.Node.SetActive(shown.DiamondIncome > 0);
        UIWatchReceiveGift.ShowIncome(shown, gem, text_total);
        List(shown);
        RoomLogic.LiveGetGiftDetail(shown.game_id, shown.RoomId, this.WhileOpen<Web.RespLiveGetGiftRoomDetail>(reply =>
        {
            if (reply.RoomView is { } all)
                List(all);
        }), null);
    }

    void List(LiveGiftSenderRoomView shown)
    {
        resp_room_view = shown;
        view.Refresh();
    }
}

/// <summary>Somebody who gave something, with his place.</summary>
public sealed class WatchGiver : Component
{
    const int Medals = 3;

    [Bind] readonly Image medal = null!;
    [Bind] readonly Text rank = null!;
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly EmojiText.EmojiText who = null!;
    [Bind] readonly Node given = null!;
    [Bind] readonly Text contribution = null!;

    public void Show(LiveGiftSenderView sender)
    {
        medal.Node.SetActive(sender.Rank <= Medals);
        medal.Sprite = Pictures.Load($"Textures/Emoji/medal{Math.Clamp(sender.Rank, 1, Medals)}");
        rank.Node.SetActive(sender.Rank > Medals);
        rank.Content = sender.Rank.ToString(CultureInfo.InvariantCulture);
        head.Show((int)sender.UserId, sender.Avatar, sender.SkinId);
        who.OptimizeName(sender.Nickname, 20, maxWidth: 330);
        given.SetActive(sender.Contribution > 0);
        contribution.Content = sender.Contribution.ToString("N0", CultureInfo.InvariantCulture);
    }
}
