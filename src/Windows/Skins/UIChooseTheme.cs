using GameHall;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>One skin to try before it is bought or worn, with the others of its kind beside it.</summary>
public sealed class UIChooseTheme : PopupUIBase, IOpensWith<(SkinItem skin, bool isFrozen, bool isPreview)>
{
    const float JoyTime = 0.35f;

    [Bind("Panel")] readonly SkinPreviewItem card = null!;
    [Bind("preview")] readonly SwipeArea stage = null!;
    [Bind] readonly Button Left = null!;
    [Bind] readonly Button Right = null!;
    [Bind] readonly Node joy = null!;

    SkinType skinType;
    int skinId;
    bool Freeze, IsPreview;

    List<SkinItem> skinList => ThemeManager.Inst.GetSkinItemList(skinType) ?? [];

    protected override void InitComponent()
    {
        Bind(Left, () => Turn(-1));
        Bind(Right, () => Turn(+1));
        stage.OnSwipe = Turn;
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.OnSkinResponse, OnSkinResponse);
        Hear(EventManager.Inst.onThemeSorted, Refresh);
        Hear(EventManager.Inst.UpdateAccountVIPInfo, Refresh);
        Hear<AccountNobleModel?>(VornaSwaggerProtocal.AccountNoble, _ => Refresh());
    }

    /// <param name="arg">The skin; and when it isn't free to choose: whether only this one is shown, and whether it is only looked at.</param>
    public void Display((SkinItem skin, bool isFrozen, bool isPreview) arg)
    {
        var (skin, isFrozen, isPreview) = arg;
        (skinType, skinId, Freeze, IsPreview) = (skin.skinType, skin.skinId, isFrozen, isPreview);
        joy.SetActive(false);
        Refresh();
    }

    /// <summary>He can have turned to another one.</summary>
    protected override UIOpening AsItStands => skinList.Find(skin => skin.skinId == skinId) is { } shown ? UIDataMgr.UIChooseTheme.With((shown, Freeze, IsPreview)) : base.AsItStands;

    void Turn(int way)
    {
        var at = skinList.FindIndex(skin => skin.skinId == skinId) + way;
        if (Freeze || IsPreview || at < 0 || at >= skinList.Count)
            return;
        skinId = skinList[at].skinId;
        Refresh();
    }

    void Refresh()
    {
        var at = skinList.FindIndex(skin => skin.skinId == skinId);
        if (at < 0)
            return;
        var isFixed = Freeze || IsPreview;
        Left.Node.SetActive(!isFixed && at > 0);
        Right.Node.SetActive(!isFixed && at < skinList.Count - 1);
        card.UpdateInfo(skinList[at], IsPreview);
    }

    protected override void OnCloseBtnDown()
    {
        SkinGuide.Leave();
        base.OnCloseBtnDown();
    }

    void OnSkinResponse(int op, int skin)
    {
        Refresh();
        if ((SkinOp)op == SkinOp.SUse)
            SkinGuide.Wear();
        if (skin == skinId && (SkinOp)op is SkinOp.SBuy or SkinOp.SUnlock)
            PlayEffect();
    }

    void PlayEffect()
    {
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.skinUnlock);
        joy.SetActive(true);
        joy.Scale = System.Numerics.Vector2.Zero;
        joy.ScaleTo(1, JoyTime).With(Eases.OutBack);
        After(JoyTime * 6, () => joy.SetActive(false), nameof(joy));
    }
}
