using System.Globalization;
using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Celebrates a new level.</summary>
public sealed class UIUpdate : PopupUIBase, IOpensWith<int?>
{
    const float Arrival = 0.7f;

    [Bind] readonly Node shield = null!;
    [Bind] readonly Text m_level = null!;
    [Bind] readonly Text about = null!;
    [Bind("confirm")] readonly Button m_share = null!;
    [Bind("Close")] readonly Button goOn = null!;

    protected override void InitComponent()
    {
        Bind(goOn, OnCloseBtnDown);
        Bind(m_share, OnShareDown);
    }

    public void Display(int? arg)
    {
        base.Display();
        var level = arg ?? PlayerData.Inst.level;
        m_level.Content = level.ToString(CultureInfo.InvariantCulture);
        about.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("level_up_text"), level);
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.levelup);
        shield.Scale = Vector2.Zero;
        shield.Angle = -40;
        shield.ScaleTo(1, Arrival).With(Eases.OutElastic);
        shield.TurnTo(0, Arrival).With(Eases.OutBack);
    }

    static void OnShareDown()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIShareTools, (ShareType.LevelUp, true));
        TrackEventManager.TagClick("share_pop", "level_share_click", "100551");
    }
}
