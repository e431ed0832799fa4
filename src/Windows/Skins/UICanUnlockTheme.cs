using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>Says that all parts of some skins are there, and leads to them.</summary>
public sealed class UICanUnlockTheme : PopupUIBase
{
    [Bind("Scroll")] readonly List _loopList = null!;
    [Bind("Left")] readonly Button _btLeft = null!;
    [Bind("Right")] readonly Button _btRight = null!;
    [Bind] readonly Node dots = null!;
    [Bind("Title")] readonly Text title = null!;
    [Bind] readonly Text txtContent = null!;
    [Bind("remind/Toggle")] readonly Toggle btnRemind = null!;
    [Bind("Buttons/GoBtn")] readonly Button _btnGo = null!;

    List<SkinItem> _list = [];
    int _index;

    /// <summary>Opens when there is something to unlock, and the player hasn't forbidden it.</summary>
    public static void Remind()
    {
        ThemeManager.Inst.RefreshCanUnlockSkinItems();
        if ((SkinGuide.IsOn || ThemeManager.Inst.ThemeUnlockRemindOpenCache.Value) && ThemeManager.Inst.canUnlockSkinItems.Count > 0)
            UIManager.Inst.ShowUIForms(UIDataMgr.UICanUnlockTheme);
    }

    protected override void InitComponent()
    {
        Bind(_btnGo, GoToSkin);
        Bind(_btLeft, () => _loopList.SnapTo(_loopList.GoalIndex - 1));
        Bind(_btRight, () => _loopList.SnapTo(_loopList.GoalIndex + 1));
        Bind(btnRemind, static isOff => ThemeManager.Inst.ThemeUnlockRemindOpenCache.Value = !isOff);
        _loopList.Rows(() => _list, static skin => skin.skinId, static (ListItem page, SkinItem skin) =>
        {
            page.Node.Find<Image>("Icon")!.LoadUrl(skin.SkinConfig?.imageUrl);
            page.Node.Find<Text>("name")!.Content = skin.Name ?? "";
        });
        _loopList.onNearestChanged.Add(page => ShowIndex(page.Index));
    }

    public override void Display()
    {
        base.Display();
        _list = [.. ThemeManager.Inst.canUnlockSkinItems];
        btnRemind.SetWithoutEvent(!ThemeManager.Inst.ThemeUnlockRemindOpenCache.Value);
        title.Key = _list.Count > 1 ? "can_unlock_theme_title" : "can_unlock_theme_title_one";
        txtContent.Key = _list.Count > 1 ? "can_unlock_theme_content_more" : "can_unlock_theme_content_one";
        _loopList.Refresh(fromTop: true);
        ShowIndex(0);
    }

    void ShowIndex(int index)
    {
        _index = index;
        _btLeft.Node.SetActive(index > 0);
        _btRight.Node.SetActive(index < _list.Count - 1);
        dots.SetActive(_list.Count > 1);
        dots.ShowRows(_list, (dot, skin) => dot.GetComponent<Toggle>()!.SetWithoutEvent(_list[index] == skin));
    }

    protected override void OnCloseBtnDown()
    {
        SkinGuide.Leave();
        base.OnCloseBtnDown();
    }

    void GoToSkin()
    {
        CloseUIForm();
        if (SkinGuide.IsOn)
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIGameTheme, (ThemeType.PELMAR, null));
            TrackEventManager.TagClick("battle_skinshop_pelmar_dice", "guidance_treasure_skin_unlock_click", "100477");
            return;
        }
        UIManager.Inst.ShowUIForms(UIDataMgr.UIThemeStore);
        if (_list.ElementAtOrDefault(_index) is not { } skin)
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIGameTheme, (ThemeType.PELMAR, null));
            return;
        }
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGameTheme, ThemeManager.GetPanelType(skin.skinType));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChooseTheme, (skin, false, false));
    }
}
