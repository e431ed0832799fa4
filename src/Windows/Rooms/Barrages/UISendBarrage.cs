using ChatRoom;
using Vorna.Engine;
using Web;

namespace Vorna;

/// <summary>Lets words fly over the room, for a card.</summary>
public sealed class UISendBarrage : MovePopup
{
    const int CHAR_MIN_LIMIT = 10, CHAR_MAX_LIMIT = 60;
    const int CardType = 2003, Success = 1;

    /// <summary>Seconds between two of one's own.</summary>
    const int Pause = 9;

    [Bind] readonly InputField m_inputTxt = null!;
    [Bind] readonly Text m_count = null!;
    [Bind] readonly Text cards = null!;
    [Bind] readonly Text note = null!;
    [Bind] readonly Button btnSend = null!;

    GoodsItem? card;

    /// <summary>What flies over the room is seen while he writes.</summary>
    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.PopUp, UIFormShowMode.Normal, UIFormLucenyType.None);

    protected override void InitComponent()
    {
        m_inputTxt.onChanged.Add(_ => ShowLength());
        Bind(btnSend, Send);
        m_inputTxt.SubmitWith(btnSend);
    }

    protected override void Ask() => RoomApi.RequestBackpack(new ReqBackpack()).For(this).Then(reply => ShowCards(reply.PropLists.Find(static goods => goods.GoodsType == CardType)));

    protected override void UpdateInfo()
    {
        ShowCards(null);
        (cards.Content, note.Key) = ("", "flying_note");
    }

    /// <summary>When a page takes the box away they stay.</summary>
    protected override void BeforeClose() => m_inputTxt.SetWithoutEvent("");

    void ShowCards(GoodsItem? found)
    {
        card = found;
        cards.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("flying_cards"), card?.Num ?? 0);
        note.Key = card == null ? "flying_none" : "flying_note";
        ShowLength();
    }

    void ShowLength()
    {
        var length = KestroHelper.GetEmojiTextLength(m_inputTxt.Content);
        m_count.Content = $"{Math.Min(length, CHAR_MAX_LIMIT)} / {CHAR_MAX_LIMIT}";
        btnSend.Interactable = card != null && length is >= CHAR_MIN_LIMIT and <= CHAR_MAX_LIMIT;
    }

    /// <summary>What was written stays until it flies.</summary>
    void Send()
    {
        if (!RoomData.roomCanSendBarrage && !RoomLogic.Inst.LogicData.isOwnerOrAdmin)
        {
            UIHelper.Toast("room_no_send_barrage");
            return;
        }
        if (TimerUtil.CDTime(PPDefine.CHATROOM_SEND_BARRAGE_TIME, Pause) is not 0 and var since)
        {
            UIHelper.ToastStr(TextFormat.Fill(LocalizationManager.GetLocalizationToastData("wait_send_barrage"), Math.Max(1, Pause - (int)since)));
            return;
        }
        var (close, words) = (this.WhileOpen(CloseUIForm), m_inputTxt.Content);
        RoomApi.BagUseItem(new ReqBackpackGoodsUse
        {
            GoodsType = CardType,
            GoodsId = card!.GoodsId,
            Num = 1,
            RoomId = RoomLogic.Inst.LogicData.roomId,
            Extra = new GoodsUseExtra { Type = GoodsUseExtra.ExtraType.Barrage, Msg = SentiChecker.Inst.ReplaceChatSenti(m_inputTxt.Content) },
        }).Then(reply =>
        {
            if (reply.Succ != Success)
            {
                UIHelper.Toast("room_no_send_barrage");
                return;
            }
            BagLogic.Inst.SetGoodsNum(reply.GoodsId, reply.Num);
            if (m_inputTxt.Content == words)
                m_inputTxt.Content = "";
            close();
        }).Finally(btnSend.AwaitAnswer());
    }

    /// <summary>Asks first whether what was written may be lost.</summary>
    protected override void OnCloseBtnDown()
    {
        if (m_inputTxt.Content.Length > 0)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIReconfirmBarrageTip);
        else
            base.OnCloseBtnDown();
    }
}
