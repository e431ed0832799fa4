using System.Globalization;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>All skins of a pack; the buyer ticks those whose parts he wants.</summary>
public sealed class UISelectMore : PopupUIBase, IOpensWith<(SkinGiftPackInfoModel pack, int index)>
{
    const int PerRow = 3;

    [Bind] readonly Text count = null!;
    [Bind("ScrollView")] readonly List m_view = null!;
    [Bind] readonly Button m_btnConfirm = null!;

    readonly List<SkinGiftPackDetailModel> chosen = [];
    SkinGiftPackInfoModel? m_skin;
    int m_index;

    protected override void InitComponent()
    {
        Bind(m_btnConfirm, OnComfirm);
        m_view.Tiles(PerRow, () => m_skin?.detailConfig, static skin => skin, (Button cell, SkinGiftPackDetailModel skin) =>
        {
            FragmentItem.Show(cell.Node, skin);
            foreach (var sign in (string[])["chosen", "tick"])
                cell.Node.Find(sign)!.SetActive(chosen.Contains(skin));
            cell.AddClick(() => SelectFragment(skin), clear: true);
        });
    }

    /// <param name="arg">The pack, and its place in the market.</param>
    public void Display((SkinGiftPackInfoModel pack, int index) arg)
    {
        (m_skin, m_index) = arg;
        chosen.Clear();
        chosen.AddRange(TimeLimitedActivitiesLogic.Inst.LogicData.ChoiceOf(m_skin));
        m_view.Refresh(fromTop: true);
        Refresh();
    }

    void SelectFragment(SkinGiftPackDetailModel skin)
    {
        if (!chosen.Remove(skin))
        {
            if (chosen.Count >= m_skin!.choiceNum)
            {
                UIManager.Inst.ToastByID("gift_info99");
                return;
            }
            chosen.Add(skin);
        }
        Refresh();
    }

    void Refresh()
    {
        m_view.Refresh();
        count.Content = string.Create(CultureInfo.InvariantCulture, $"{chosen.Count} / {m_skin!.choiceNum}");
        m_btnConfirm.Interactable = chosen.Count == m_skin.choiceNum;
        m_btnConfirm.GetComponent<Image>()!.Style = m_btnConfirm.Interactable ? "btn saffron" : "btn grey";
    }

    void OnComfirm()
    {
        TimeLimitedActivitiesLogic.Inst.LogicData.Choose(m_skin!, chosen);
        EventManager.Inst.OnItemChange.Invoke(m_skin!.id, m_index);
        CloseUIForm();
    }
}
