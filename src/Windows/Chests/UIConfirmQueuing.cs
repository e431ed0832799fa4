using System.Globalization;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>A chest beside the one in front: it can wait in line, or be opened sooner for diamonds.</summary>
public sealed class UIConfirmQueuing : PopupUIBase
{
    [Bind("Title")] readonly Text title = null!;
    [Bind] readonly Image m_boxImage = null!;
    [Bind("clock/m_time")] readonly Text m_time = null!;
    [Bind] readonly Text m_text = null!;
    [Bind] readonly Node pass = null!;
    [Bind] readonly Button m_queueButton = null!;
    [Bind("m_queueButton/Text")] readonly Text queueText = null!;
    [Bind("sooner")] readonly Button m_diaBtn = null!;
    [Bind("sooner/price/number")] readonly Text _txtDia = null!;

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
        AddEvent<SkinChestModel?>(VornaSwaggerProtocal.SkinChestQueueUp, _ => CloseUIForm());
        AddEvent<string>(VornaSwaggerProtocal.SkinChestQueueUp + "Error", _ => CloseUIForm());
    }

    public override void Display(object? arg)
    {
        base.Display(arg);
        if (arg is not SkinChestModel chest)
            return;
        (_modelNew, m_canClick) = (chest, true);
        title.Key = chest.NameKey;
        m_boxImage.Sprite = Pictures.Load(chest.Picture);
        m_text.Key = IsOpening ? "chest_sooner" : chest.startTimeBool ? "chest_stands_in_line" : "chest_opens_after";
        pass.SetActive(!chest.startTimeBool);
        m_queueButton.Node.SetActive(!IsOpening);
        m_queueButton.Interactable = !chest.startTimeBool;
        queueText.Key = chest.startTimeBool ? "chest_in_line" : "chest_put_in_line";
        m_diaBtn.Node.SetActive(IsOpening);
        CancelScheduled();
        Every(0, 1, Tick);
    }

    void Tick()
    {
        if (_modelNew is not { } chest)
            return;
        m_time.Content = IsOpening ? TimeHelper.ConvertToTimeSpan(Math.Max(0, chest.GetLeftTime()), "00:00:00", true) ?? "" : chest.Duration;
        _txtDia.Content = SkinBoxLogic.CalculateCostDiamond(chest).ToString(CultureInfo.InvariantCulture);
        if (IsOpening && chest.GetLeftTime() < 1)
            TellReady();
    }

    void TellReady()
    {
        CloseUIForm();
        UIManager.Inst.ToastByID("ids_toast_chest_ready");
        Logic.RequestSkinChests();
    }

    void OnQueueButtonClick()
    {
        if (!m_canClick || _modelNew == null)
            return;
        if (!Logic.LogicData.IsBuyPass)
        {
            UIManager.Inst.ToastByID("ids_toast_chest_needs_pass");
            Logic.RequestPass();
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
            Logic.AddSkinChestSpeed(chest.id, TellReady);
        }
    }
}
