using System.Globalization;
using System.Numerics;
using PelmarStore;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>A new royal level.</summary>
public sealed class UIRoyalLevelNotice : PopupUIBase, IOpensWith<AccountNobleLevelNoticeModel>
{
    const float Rise = 0.9f, Reveal = 0.6f, Rest = 0.2f, Breath = 1.6f;

    [Bind] readonly Text heading = null!;
    [Bind] readonly Node royal = null!;
    [Bind] readonly Node node_level = null!;
    [Bind] readonly Text txt_level = null!;
    [Bind] readonly Text words = null!;
    [Bind] readonly Node joy = null!;
    [Bind] readonly Image rays = null!;
    [Bind] readonly Button btn_to = null!;

    AccountNobleLevelNoticeModel? shown, next;

    protected override void InitComponent() => Bind(btn_to, () =>
    {
        next = null;
        CloseUIForm();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(PrivilegeTab.Royal));
        TrackEventManager.TagClick("battle_popup_royal", "battle_popup_royal_click", "100511");
    });

    /// <summary>Another level can come while he reads.</summary>
    public bool TakesNow(AccountNobleLevelNoticeModel notice)
    {
        if (shown != null)
            next = notice.level == shown.level ? null : notice;
        return shown == null;
    }

    protected override void OnCloseBtnDown()
    {
        if (next is not { } notice)
        {
            base.OnCloseBtnDown();
            return;
        }
        next = null;
        foreach (var way in Ways)
            WindowMotion.Show(way, false);
        royal.ScaleTo(0, WindowMotion.LeaveTime).With(Eases.InQuad).Then(() => Display(notice));
    }

    protected override void RemoveEvents() => (shown, next) = (null, null);

    IEnumerable<Node> Ways => ((Node?[])[btn_to.Node, m_close?.Node]).OfType<Node>();

    public void Display(AccountNobleLevelNoticeModel notice)
    {
        shown = notice;
        StoreLogic.Inst.RequestRoyalLevelNoticeSuccess();
        var hasRisen = notice.level > notice.beforeLevel;
        heading.Content = notice.level == 0 ? LocalizationManager.GetLocalizationData("royal") : TextFormat.Fill(LocalizationManager.GetLocalizationData("royal_level"), notice.level);
        txt_level.Content = notice.level.ToString(CultureInfo.InvariantCulture);
        words.Key = hasRisen ? "royal_lifted" : "royal_fell";
        joy.SetActive(hasRisen);
        rays.Color = SkiaSharp.SKColors.White.WithAlpha((byte)(hasRisen ? 255 : 90));
        MusicManager.Inst.PlaySoundCleverly(hasRisen ? SoundDefine.cheer : SoundDefine.rewards);
        Play();
    }

    /// <summary>The crest comes up, then its number; only then can the player go on.</summary>
    void Play()
    {
        CancelScheduled();
        foreach (var way in Ways)
            way.SetActive(false);
        royal.KillTweens();
        node_level.KillTweens();
        (royal.Scale, node_level.Scale) = (Vector2.Zero, Vector2.Zero);
        royal.ScaleTo(1, Rise).With(Eases.OutBack);
        After(Rise, () => node_level.ScaleTo(1, Reveal).With(Eases.OutBack));
        After(Rise + Reveal + Rest, () =>
        {
            foreach (var way in Ways)
                WindowMotion.Show(way, true, way);
            royal.ScaleTo(1.04f, Breath).With(Eases.InOutSine).Repeat(4, backAndForth: true);
        });
    }
}
