using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>The wheel has picked somebody.</summary>
public sealed class UICRTurntableNotice : PopupUIBase, IOpensWith<NoticeTurntableLottery>
{
    const int LongestName = 16;

    [Bind] readonly Node Behind = null!;
    [Bind] readonly Node Panel = null!;
    [Bind("Panel/btn_otherOperation/head")] readonly HeadInfo head = null!;
    [Bind] readonly Button btn_otherOperation = null!;
    [Bind] readonly EmojiText.EmojiText txt_name = null!;
    [Bind] readonly Text txt_rank = null!;
    [Bind] readonly Node txt_end = null!;
    [Bind] readonly Button btn_next = null!;
    [Bind] readonly Node goRemindNode = null!;
    [Bind] readonly Toggle btnNoRemind = null!;

    NoticeTurntableLottery data = new();
    Node? moment;

    protected override void InitComponent()
    {
        Bind(btn_otherOperation, () =>
        {
            CloseUIForm();
            if (RoomLogic.Inst.LogicData.GetOnlineUserModelByUid(data.User.Userid) is { } drawn)
                MicOperateHelper.PlayerCard(drawn, PermissionHelper.KickPermission.Mic);
        });
        Bind(btn_next, () =>
        {
            CloseUIForm();
            CRTurntableLogic.Inst.RequestLottery();
        });
    }

    public void Display(NoticeTurntableLottery notice)
    {
        data = notice;
        head.Show((int)notice.User.Userid, notice.User.headPhoto, notice.User.headStyle);
        txt_name.OptimizeName(notice.User.Name ?? "", LongestName, maxWidth: 700);
        txt_rank.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("spin_number"), notice.serialNum);
        txt_end.SetActive(!notice.More);
        btn_next.Node.SetActive(notice.More && notice.ownerId == PlayerData.Inst.id);
        goRemindNode.SetActive(notice.ownerId != PlayerData.Inst.id);
        btnNoRemind.SetWithoutEvent(false);
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.BINGO_LEFT);
        Behind.SetActive(false);
        Panel.SetActive(false);
        moment = RankMoment.PlayFor("Blueprints/UI/Room/Drawn", Node, face => face.Show((int)notice.User.Userid, notice.User.headPhoto, notice.User.headStyle), notice.User.Name ?? "", ShowPanel);
    }

    void ShowPanel()
    {
        WindowMotion.Show(Behind, true);
        WindowMotion.Show(Panel, true, Panel);
    }

    protected override void BeforeHide()
    {
        if (moment is { IsDestroyed: false })
            moment.Destroy();
        if (btnNoRemind.IsOn)
            CRTurntableLogic.Inst.LogicData.Reminds.Add(RoomLogic.Inst.LogicData.roomId, data.turntableUuid);
    }
}
