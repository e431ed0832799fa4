using System.Globalization;
using System.Numerics;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>What the dice may show, what that pays, and what the player stakes on it.</summary>
public sealed class StakeWidget : BaseBehaviour
{
    [Bind] readonly Text m_txtRange = null!;
    [Bind] readonly Text m_txtMul = null!;
    [Bind] readonly Text m_txtNum = null!;
    [Bind] readonly Image m_icon = null!;
    [Bind] readonly Node m_drawed = null!;

    Func<PrizeQuizWagerModel, bool>? stakeAction;

    public PrizeQuizWagerModel? m_wagerModel { get; private set; }

    static PrizeQuizData Data => PrizeQuizLogic.Inst.LogicData;

    /// <summary>"7", or "10–12".</summary>
    public static string NameOf(PrizeQuizWagerModel range) => range.wagerFrom == range.wagerTo ? $"{range.wagerFrom}" : $"{range.wagerFrom}–{range.wagerTo}";

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(() =>
    {
        if (m_wagerModel is { } range && stakeAction?.Invoke(range) == true)
        {
            Refresh();
            Node.Scale = new Vector2(1.06f);
            Node.ScaleTo(1, 0.2f).With(Eases.OutBack);
        }
    });

    protected override void OnEnabled() => Hear(EventManager.Inst.OnPrizeRatioChange, Refresh);

    public void Init(PrizeQuizWagerModel range, Func<PrizeQuizWagerModel, bool> stake)
    {
        (m_wagerModel, stakeAction) = (range, stake);
        m_txtRange.Content = NameOf(range);
        m_txtRange.FontSize = m_txtRange.Content.Length > 3 ? 56 : 72;
        m_txtMul.Content = string.Create(CultureInfo.InvariantCulture, $"X{range.wagerOdds}");
        ShowDrawn(false);
        Refresh();
    }

    public void ShowDrawn(bool isDrawn) => WindowMotion.Show(m_drawed, isDrawn);

    public void Refresh()
    {
        if (m_wagerModel is not { } range)
            return;
        var isStaked = Data.GetWagerNum(range.id) > 0;
        GetComponent<Image>()!.Style = isStaked ? "row self" : "card";
        m_icon.Sprite = Pictures.Load(isStaked ? "Textures/Look/coin" : "Textures/Look/coin-off");
        m_txtNum.Content = isStaked ? Data.GetWagerMoney(range.id).ToString("N0", CultureInfo.InvariantCulture) : "00";
        m_txtNum.Color = StyleSheet.Colour(isStaked ? "ink" : "ink-faint");
    }
}
