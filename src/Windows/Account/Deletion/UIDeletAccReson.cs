using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>Why the player leaves: one of the reasons, or his own words.</summary>
public sealed class UIDeletAccReson : PopupUIBase
{
    [Bind] readonly ScrollView Scroll = null!;
    [Bind] readonly Node Content = null!;
    [Bind] readonly Button comfirm = null!;

    /// <summary>Once the reasons are there he chooses and writes, and nothing comes between.</summary>
    bool isFilled;

    /// <summary>What the rows say. Whoever comes back to them finds his own words.</summary>
    (int, string)[] known = [];

    static HallManager Filled => HallManager.m_inst;

    protected override void InitComponent() => Bind(comfirm, OnConfirmDown);

    protected override void Ask()
    {
        if (!isFilled)
            VornaSwaggerApi.AccountDeleteReasonConfig().Then(Fill);
    }

    protected override void UpdateInfo()
    {
        isFilled = false;
        ShowChoice();
    }

    void Fill(List<DeleteReasonModel>? reasons)
    {
        if (IsDestroyed || isFilled || reasons is not { Count: > 0 })
            return;
        isFilled = true;
        (int, string)[] told = [.. reasons.Select(static reason => (reason.id, TextOf(reason)))];
        if (told.SequenceEqual(known))
            return;
        known = told;
        foreach (var row in Content.Children.ToArray())
            row.DestroyNow();
        Filled.currenDeletAccResonTxt = "";
        foreach (var reason in reasons)
            Templates.Create("Blueprints/Widgets/Account/ReasonRow", Content)!.GetComponent<ReasonRow>()!.Show(reason.id, TextOf(reason), reason.id == ReasonRow.Other, OnChosen, OnTyped);
        Scroll.VerticalPosition = 1;
        ShowChoice();
    }

    static string TextOf(DeleteReasonModel reason) =>
        Utils.JDeserializeObject<List<DeleteReasonText>>(reason.content)?.FindLast(static text => text.FLanguageId == LanguageManager.Inst.LangID)?.FContent ?? "";

    static void OnTyped(string words) => Filled.currenDeletAccResonTxt = words;

    void OnChosen(int id)
    {
        // What he has written stays when he taps his reason again.
        if (id == Filled.currenDeletAccResonId)
            return;
        Filled.currenDeletAccResonId = id;
        Filled.currenDeletAccResonTxt = "";
        ShowChoice();
    }

    void ShowChoice()
    {
        var chosen = Filled.currenDeletAccResonId;
        foreach (var row in Content.GetComponentsInChildren<ReasonRow>())
            row.IsChosen = row.Id == chosen;
        comfirm.Interactable = chosen != -1;
    }

    void OnConfirmDown() => UIManager.Inst.ShowUIForms(PlayerData.Inst.IsTourist ? UIDataMgr.UIDeletAccResult : UIDataMgr.UIDeletAccType);

    protected override void OnCloseBtnDown()
    {
        base.OnCloseBtnDown();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDeletAccountAgree);
    }
}
