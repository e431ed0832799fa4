using System.Globalization;
using Vorna.Engine;

namespace Vorna;

// What the hall notices by itself: frames that have expired, guests who could lose their account, a picture for the season.
public sealed partial class UIMain
{
    const string DateForm = "yyyy-MM-dd";
    const int GuestDays = 3, FrameCheck = 20;

    [Bind("Bg")] readonly Image background = null!;

    bool autoUnwearFrame;

    // Frames

    protected override void OnUpdate()
    {
        if (Clock.Frame % FrameCheck == 0)
            TakeOffExpiredFrame();
    }

    void TakeOffExpiredFrame()
    {
        var player = PlayerData.Inst;
        if (autoUnwearFrame || GameData.Inst.GetFrame(player.faceId) is not { FIsLimit: 1 } || !GameData.Inst.IsFrameOwned(player.faceId)
            || GameData.Inst.IsFrameActive(player.faceId, false))
            return;
        autoUnwearFrame = true;
        SkinLogic.Inst.SendOrnamentsRequest((int)GameData.FrameOp.UnWear, player.faceId, _ => autoUnwearFrame = false);
        player.faceId = -1;
        EventManager.Inst.OrnamentsResponse.Invoke(2, -1);
    }

    // Guests

    /// <summary>From the third day on a guest is reminded once a day that the account hangs on this device.</summary>
    static void RemindGuest()
    {
        if (!HallManager.Inst.IsAuto || PlayerData.Inst.LoginType != (int)LoginType.GUEST
            || !DateTime.TryParse(PlayerPrefs.GetString(PPDefine.NewGuestFirstLoginDate), CultureInfo.InvariantCulture, out var first)
            || (TimeHelper.DateNow - first).Days < GuestDays)
            return;
        var today = TimeHelper.DateNow.ToString(DateForm, CultureInfo.InvariantCulture);
        if (PlayerPrefsUtil.GetStringWithID(PPDefine.NewGuestBindPopDate, "", "_") == today)
            return;
        UIManager.Inst.AddLoginPopList(UIDataMgr.UIFaceBookLogin, PopIndex.FbBind, null,
            () => PlayerPrefsUtil.SetStringWithID(PPDefine.NewGuestBindPopDate, today, "_"), checkRepeat: true);
    }

    // The picture behind it all

    void UpdateBackground()
    {
        if (ActivityLogic.Inst.LogicData.background.Value is { IsActive: true, homeUrl: { Length: > 0 } url })
            PictureDownloader.Inst.GetRes(url, ResEnum.Pic, background.Node, picture => background.Sprite = picture.sprite);
    }
}
