using System.Globalization;
using GameHall;
using PelmarStore;

namespace Vorna;

/// <summary>Leads to where a skin, or its parts, can be had.</summary>
static class SkinSource
{
    public static void Lead(SkinItem skin)
    {
        switch ((SkinGotType)skin.GotType)
        {
            case SkinGotType.Chest:
                UIManager.Inst.CloseUIForms(UIDataMgr.UIChooseTheme);
                UIManager.Inst.ShowUIForms(UIDataMgr.UISkinBoxNew);
                break;
            case SkinGotType.Level:
                UIManager.Inst.ShowUIForms(UIDataMgr.UILevelReward);
                break;
            case SkinGotType.EventPass:
                UIManager.Inst.ShowUIForms(UIDataMgr.UIEventPass);
                break;
            case SkinGotType.Vip:
                ToVip(skin);
                break;
            case SkinGotType.Royal:
                ToRoyal(skin);
                break;
            case SkinGotType.LuckyDraw:
                UIManager.Inst.ShowUIForms(UIDataMgr.UILuckyDraw);
                break;
            case SkinGotType.Activity when IsRunning(skin):
                UIManager.Inst.ShowUIForms(UIDataMgr.UIWebAct, skin.SkinConfig!.activeUrl ?? "");
                break;
            case SkinGotType.LinkPack when IsRunning(skin) && int.TryParse(skin.SkinConfig!.activeUrl, CultureInfo.InvariantCulture, out var pack):
                UIManager.Inst.ShowUIForms(UIDataMgr.UIHallLinkPack, pack);
                break;
            case SkinGotType.Activity or SkinGotType.LinkPack:
                UIManager.Inst.MakeToast(LocalizationManager.GetLocalizationData("get_skin_end"));
                break;
        }
    }

    static bool IsRunning(SkinItem skin) => skin.IsFromActivity(out var isTimeout, out var hasUrl) && hasUrl && !isTimeout;

    public static void ToVip(SkinItem skin) =>
        UIManager.Inst.GoToStore(new StoreParam(skin.Tag == SpineTag.VIP3 ? VipType.Vip3 : VipType.Vip2));

    public static void ToRoyal(SkinItem skin)
    {
        if (skin.SkinConfig is not { privilegeLevel: > 0 and var level })
            return;
        UIManager.Inst.GoToStore(new StoreParam(PrivilegeTab.Royal, level));
        TrackEventManager.TagClick("backpack_skin", "backpack_skin_click", "100514");
    }
}
