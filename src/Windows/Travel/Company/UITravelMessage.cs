using System.Globalization;
using GameHall;
using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>Who has bombed or robbed the player, the latest first.</summary>
public sealed class UITravelMessage : PopupUIBase
{
    [Bind] readonly List view = null!;
    [Bind] readonly Node loading = null!;

    readonly AttactMessageCache message_cache = new();

    /// <summary>The server has told what there is.</summary>
    bool isKnown;

    List<AttactMessage> Messages => message_cache.Value ?? [];

    protected override void InitComponent() =>
        view.Rows(() => isKnown || Messages.Count > 0 ? Messages : null, static raid => (raid.idx, raid.timeStamp), static (TravelMessageRow row, AttactMessage raid) => row.Show(raid));

    protected override void RegisterEvents()
    {
        Hear<BombAndMascotListResponse>(MessageTypeV2.BombAndMascotListCmd, reply =>
        {
            message_cache.Update(reply.bombAndMascotInfoes);
            isKnown = true;
            Fill();
        });
        // The answer is lost with the line that it was to come by.
        Hear<TravelFunGame.LoginResponse>(MessageTypeV2.LoginTravelFun, _ => AskAgain());
        Hear<BombAndMascotInfoResponse>(MessageTypeV2.BombAndMascotInfoCmd, _ => AskAgain());
        Hear(EventManager.Inst.DateChanged, view.Refresh);
    }

    protected override void Ask() => VornaTravelLogic.Inst.RequestBombAndMascotList();

    protected override void UpdateInfo()
    {
        isKnown = false;
        Fill();
    }

    void Fill()
    {
        loading.SetActive(!isKnown && Messages.Count == 0);
        view.Refresh(fromTop: !isKnown);
    }
}

/// <summary>One raid.</summary>
public sealed class TravelMessageRow : BaseBehaviour
{
    [Bind] readonly HeadInfo HeadInfo = null!;
    [Bind] readonly PlayerName who = null!;
    [Bind] readonly Node img_isFriend = null!;
    [Bind] readonly Text text_info = null!;
    [Bind] readonly Node img_cash = null!;
    [Bind] readonly Text txt_number = null!;
    [Bind] readonly Text text_time = null!;
    [Bind] readonly Image type = null!;

    public void Show(AttactMessage message)
    {
        var attacker = new PlayerShowInfo { Idx = message.idx, nikeName = message.attack_user_name, faceUrl = message.header_url, faceId = message.skin_id, vipLevel2 = message.vip_level };
        HeadInfo.Show(attacker);
        who.Show(attacker);
        img_isFriend.SetActive(GameData.Inst.IsFriend(message.idx, true));
        var isTheft = message.attackType == AttackType.AttackTypeMascot;
        text_info.Content = LocalizationManager.GetLocalizationData(isTheft ? "travel_took" : "travel_threw");
        type.Sprite = Pictures.Load(isTheft ? "Textures/Look/t-mascot" : "Textures/Look/t-bomb");
        img_cash.SetActive(isTheft);
        txt_number.Node.SetActive(isTheft);
        txt_number.Content = message.num.ToString("#,0", CultureInfo.InvariantCulture);
        text_time.Content = TimeHelper.GetFlexibleTime(message.timeStamp / 1000);
    }
}
