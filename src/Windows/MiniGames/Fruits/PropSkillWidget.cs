using System.Globalization;
using MiniGame;
using SyntheticFruits;
using Vorna.Engine;

namespace Vorna;

/// <summary>A helper beneath the jar: some are free each day, more cost diamonds.</summary>
public sealed class PropSkillWidget : BaseBehaviour
{
    [Bind] readonly int skill;
    [Bind] readonly Node redDotItemObj = null!;
    [Bind] readonly Text textPropLeftNum = null!;
    [Bind] readonly Node AddPropObj = null!;

    ItemType Skill => (ItemType)skill;

    static SyntheticFruitsLogic Logic => SyntheticFruitsLogic.Inst;

    static SyntheticFruitsData Data => Logic.LogicData;

    protected override void OnCreated() => Bind(GetComponent<Button>(), OnSkillBtnDown);

    protected override void OnEnabled()
    {
        Hear(EventEnum.SyntheticFruitPropSkillUse, RefreshBtnShow);
        RefreshBtnShow();
    }

    public void RefreshBtnShow()
    {
        var left = Data.GetPropSkillData(Skill);
        // How many there are comes with the game.
        var isKnown = Data.RoomId != 0;
        redDotItemObj.SetActive(isKnown && left > 0);
        AddPropObj.SetActive(isKnown && left == 0);
        textPropLeftNum.Content = left.ToString(CultureInfo.InvariantCulture);
    }

    void OnSkillBtnDown()
    {
        if (Logic.Controller?.CurState != MiniGameState.Playing || Logic.IsHelperComing)
            return;
        if (!SyntheticFruitsController.HasTarget(Skill))
        {
            UIManager.Inst.ToastByID(Skill == ItemType.FruitWipe ? "synthsisfruit_noeliminateobject" : "synthsisfruit_nomarkobject");
            return;
        }
        if (Data.GetPropSkillData(Skill) > 0)
        {
            Logic.RequestUsePropSkill(Skill, false);
            return;
        }
        var (prices, bought) = (Data.GetItemDiamondConfigByType(Skill) ?? [], Data.GetPropSkillDiamondData(Skill));
        if (bought >= prices.Length)
            UIManager.Inst.ToastByID("synthsisfruitbuyskill_limit");
        else if (PlayerData.Inst.diamond < prices[bought])
            UIManager.Inst.ShowUIForms(UIDataMgr.UIGameStore, GameStoreType.DIAMOND);
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UIYesAndNoTips2, new YesAndNoData
            {
                tag = MiniGameWindows.Question,
                title = LocalizationManager.GetLocalizationData("note"),
                content = TextFormat.Fill(LocalizationManager.GetLocalizationData("ids_ui_syntheticfruits_usepropskill_diamond"), prices[bought]),
                yes = LocalizationManager.GetLocalizationData("confirm"),
                no = LocalizationManager.GetLocalizationData("cancel"),
                yesStyle = "btn green",
                OnYes = () =>
                {
                    Logic.RequestUsePropSkill(Skill, true);
                    return true;
                },
            });
    }
}
