using System.Globalization;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>Asks a player who has come back why he was away, and thanks him with a present.</summary>
public sealed class UILeaveReson : PopupUIBase, IOpensWith<UserLostPushModel>
{
    [Bind] readonly ScrollView Scroll = null!;
    [Bind] readonly Node Content = null!;
    [Bind] readonly Button confirm = null!;
    [Bind] readonly Button noSend = null!;
    [Bind] readonly Node gift = null!;
    [Bind("gift/rewards")] readonly Node rewards = null!;

    static List<UserLostPushOptionModel> Chosen => HallManager.m_inst.currenDeletAccResonIds;

    protected override void InitComponent()
    {
        Bind(confirm, PlazaHttpRequest.Inst.UserLostPushCommit);
        Bind(noSend, static () => UIManager.Inst.MakeSpecifyToast("ids_toast_leave_reason_no_choose", ToastDelayType.ShortDelay));
    }

    protected override void RegisterEvents() => Hear(EventManager.Inst.AcquisitionReceiveReward, Thank);

    /// <param name="arg">What the server asks and gives.</param>
    public void Display(UserLostPushModel arg)
    {
        Chosen.Clear();
        HallManager.m_inst.currenDeletAccResonTxt = "";
        Fill(arg);
        ShowChoice();
    }

    void Fill(UserLostPushModel offer)
    {
        Empty(Content);
        foreach (var reason in offer.optionModels ?? [])
        {
            var row = Templates.Create("Blueprints/Widgets/Account/ReasonRow", Content)!.GetComponent<ReasonRow>()!;
            row.StaysOpen = reason.showInput;
            row.Show(reason.id, TextOf(reason), reason.showInput, _ => OnChosen(reason), words => OnTyped(reason, words));
        }
        Scroll.VerticalPosition = 1;

        Empty(rewards);
        gift.SetActive(offer.rewardModels is { Count: > 0 });
        foreach (var reward in (offer.rewardModels ?? []).OrderBy(static reward => reward.rewardSort))
        {
            var present = Templates.Create("Blueprints/Widgets/Account/Present", rewards)!;
            present.Find("icon")!.GetComponent<RawImage>()!.Load(reward.rewardUrl, (LocalAssetType)reward.rewardType);
            present.Find("count")!.GetComponent<Text>()!.Content = reward.rewardCount.ToString("N0", CultureInfo.InvariantCulture);
        }
    }

    static void Empty(Node list)
    {
        foreach (var child in list.Children.ToArray())
            child.DestroyNow();
    }

    static string TextOf(UserLostPushOptionModel reason) => reason.reason?.FindLast(static text => text.languageId == LanguageManager.Inst.LangID)?.content ?? "";

    /// <summary>The last reason stays, so that there is always something to send.</summary>
    void OnChosen(UserLostPushOptionModel reason)
    {
        if (!Chosen.Contains(reason))
            Chosen.Add(reason);
        else if (Chosen.Count > 1)
        {
            Chosen.Remove(reason);
            if (reason.showInput)
                HallManager.m_inst.currenDeletAccResonTxt = "";
        }
        ShowChoice();
    }

    void OnTyped(UserLostPushOptionModel reason, string words)
    {
        if (!Chosen.Contains(reason))
            OnChosen(reason);
        HallManager.m_inst.currenDeletAccResonTxt = words;
    }

    void ShowChoice()
    {
        foreach (var row in Content.GetComponentsInChildren<ReasonRow>())
            row.IsChosen = Chosen.Exists(reason => reason.id == row.Id);
        confirm.Node.SetActive(Chosen.Count > 0);
        noSend.Node.SetActive(Chosen.Count == 0);
    }

    void Thank(List<TreasureInfoModel> rewards)
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, new UIGetObjectData
        {
            titleType = GetObjectTitle.Congratulations,
            content = "thanks_tip",
            btnNameOK = "confirm",
            items = UIGetObjectData.ItemsOf(rewards),
            ButtonOK = static () => UIManager.Inst.MakeSpecifyToast("ids_toast_claimed_successfully", ToastDelayType.ShortDelay),
        });
        CloseUIForm();
    }
}
