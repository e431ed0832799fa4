using System.Globalization;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>A chest beside the one in front: it can wait in line, or be opened sooner for diamonds.</summary>
public sealed class UIConfirmQueuing : PopupUIBase, IOpensWith<SkinChestModel>
{
    const int RentedPlace = 4;
    const string NeedsPass = "ids_toast_cantsetchest_04";

    [Bind("Title")] readonly Text title = null!;
    [Bind] readonly Image m_boxImage = null!;
    [Bind("clock/m_time")] readonly Text m_time = null!;
    [Bind] readonly Text m_text = null!;
    [Bind] readonly Node pass = null!;
    [Bind] readonly Button m_queueButton = null!;
    [Bind("m_queueButton/Text")] readonly Text queueText = null!;
    [Bind] readonly ChestFilm ways = null!;
    [Bind("ways/sooner")] readonly Button m_diaBtn = null!;
    [Bind("ways/sooner/price/number")] readonly Text _txtDia = null!;

    SkinChestModel? _modelNew;
    bool m_canClick;

    static SkinBoxLogic Logic => SkinBoxLogic.Inst;

    bool IsOpening => _modelNew is { startTimeBool: true } chest && chest.GetStartTime() >= 0;

    protected override void InitComponent()
    {
        Bind(m_queueButton, OnQueueButtonClick);
        Bind(m_diaBtn, OnClickDiaBtn);
    }

    protected override void RegisterEvents()
    {
        Hear<SkinChestModel?>(VornaSwaggerProtocal.SkinChestQueueUp, _ => CloseUIForm());
        Hear<string>(VornaSwaggerProtocal.SkinChestQueueUp + "Error", _ => CloseUIForm());
        Hear(EventManager.Inst.ChestDataChange, TakeNewTime);
    }

    /// <summary>A film or a friend has taken time off it.</summary>
    void TakeNewTime()
    {
        if (Logic.LogicData.Chests.Find(chest => chest.id == _modelNew?.id) is { } chest)
            _modelNew = chest;
        Tick();
    }

    public void Display(SkinChestModel chest)
    {
        (_modelNew, m_canClick) = (chest, true);
        title.Key = chest.NameKey;
        m_boxImage.Sprite = Pictures.Load(chest.Picture);
        m_diaBtn.About = chest.id;
        ShowWays(chest);
        EachSecond(Tick);
    }

    /// <summary>Its turn can come while he looks at it.</summary>
    void ShowWays(SkinChestModel chest)
    {
        m_text.Key = IsOpening ? "chest_sooner" : chest.startTimeBool ? "chest_stands_in_line" : "chest_opens_after";
        m_time.Color = chest.TimeColour("ink", "leaf-deep");
        pass.SetActive(!chest.startTimeBool);
        m_queueButton.Node.SetActive(!IsOpening);
        queueText.Key = chest.startTimeBool ? "chest_in_line" : "chest_put_in_line";
        var canHurry = IsOpening && chest.CanBeHurried;
        if (canHurry && !ways.Node.ActiveSelf)
            Surprise.Note(ways.Node);
        ways.Node.SetActive(canHurry);
        ways.Show(IsOpening ? chest : null);
    }

    void Tick()
    {
        if (_modelNew is not { } chest)
            return;
        ShowWays(chest);
        m_time.Content = IsOpening ? TimeHelper.ConvertToTimeSpan(Math.Max(0, chest.GetLeftTime()), "00:00:00", true) ?? "" : chest.Duration;
        m_queueButton.GetComponent<Image>()!.Style = WhyNotInLine(chest) == null ? "btn saffron" : "btn grey";
        _txtDia.Content = SkinBoxLogic.CalculateCostDiamond(chest).ToString(CultureInfo.InvariantCulture);
        if (IsOpening && chest.GetLeftTime() < 1)
            TellReady();
    }

    /// <summary>Once; the box is kept when it is closed.</summary>
    void TellReady()
    {
        _modelNew = null;
        CloseUIForm();
        UIManager.Inst.ToastByID("ids_toast_canopen");
        Logic.RequestSkinChests();
    }

    /// <summary>While the server is asked the box stays.</summary>
    protected override void OnCloseBtnDown()
    {
        if (m_canClick)
            base.OnCloseBtnDown();
    }

    /// <summary>The button is grey then, and a tap on it tells the reason.</summary>
    static string? WhyNotInLine(SkinChestModel chest) => chest switch
    {
        { index: RentedPlace } when !Logic.LogicData.IsValidSkinSlot() => "ids_toast_cantsetchest_05",
        { startTimeBool: true } => "ids_toast_cantsetchest_03",
        _ => Logic.LogicData.IsBuyPass ? null : NeedsPass,
    };

    void OnQueueButtonClick()
    {
        if (!m_canClick || _modelNew == null)
            return;
        if (WhyNotInLine(_modelNew) is { } reason)
        {
            UIManager.Inst.ToastByID(reason);
            if (reason == NeedsPass)
                Logic.RequestPass(Tick);
            return;
        }
        m_canClick = false;
        Logic.RequestSkinChestQueueUp(_modelNew.id);
    }

    void OnClickDiaBtn()
    {
        if (m_canClick && _modelNew is { } chest && PlayerData.Inst.CostMoney(MoneyType.DIAMOND, SkinBoxLogic.CalculateCostDiamond(chest)))
        {
            m_canClick = false;
            SkinBoxLogic.AddSkinChestSpeed(chest.id, TellReady, () => m_canClick = true);
        }
    }
}
