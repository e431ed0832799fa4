using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>Finds somebody by his number or name, and keeps him out of the room.</summary>
public sealed class UIBlacklistSearch : PopupUIBase
{
    const int Success = 1;

    [Bind] readonly InputField inputField = null!;
    [Bind] readonly Button btn_clear = null!;
    [Bind] readonly PlayerDataShow item = null!;
    [Bind] readonly Node noResult = null!;
    [Bind] readonly Button btn_quit = null!;
    [Bind] readonly Button btn_add = null!;

    UserView? data;
    string lastValue = "";

    protected override void InitComponent()
    {
        inputField.onChanged.Add(text => btn_clear.Node.SetActive(text.Length > 0));
        inputField.onEndEdit.Add(Search);
        // On an empty line he writes on.
        inputField.onSubmit.Add(Search);
        Bind(btn_clear, Clear);
        Bind(btn_quit, Back);
        Bind(btn_add, MakeSure);
    }

    protected override void UpdateInfo() => Clear();

    void Clear()
    {
        lastValue = "";
        inputField.SetWithoutEvent("");
        btn_clear.Node.SetActive(false);
        ShowFound(null, false);
    }

    /// <summary>An answer that comes after a newer question is not looked at.</summary>
    void Search(string text)
    {
        text = text.Trim();
        if (text == lastValue)
            return;
        lastValue = text;
        ShowFound(null, false);
        if (text.Length > 0)
            RoomApi.SearchUser(new SearchUserReq { Keyword = text }).For(this).Then(reply =>
            {
                if (lastValue == text)
                    ShowFound(reply.Datas.FirstOrDefault(), reply.Datas.Count == 0);
            }).Catch(_ => lastValue = "");
    }

    void ShowFound(UserView? found, bool isNobody)
    {
        data = found;
        item.Node.SetActive(found != null);
        if (found != null)
            item.Show(found, $"ID {found.prettyId}");
        noResult.SetActive(isNobody);
        btn_add.Interactable = found != null;
    }

    void Back()
    {
        CloseUIForm();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBlacklist);
    }

    void MakeSure()
    {
        if (data is not { } person)
            return;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIYesAndNoTips2, new YesAndNoData
        {
            title = LocalizationManager.GetLocalizationData("note"),
            content = TextFormat.Fill(LocalizationManager.GetLocalizationData("add_blacklist_tips"), person.Name),
            yes = LocalizationManager.GetLocalizationData("yes2"),
            no = LocalizationManager.GetLocalizationData("not_now"),
            OnYes = () =>
            {
                RoomLogic.Inst.RequestBlacklistAdd(person.Id, static reply => Tell(reply.Succ));
                return true;
            },
        });
    }

    static void Tell(int result)
    {
        if (result == RoomResultCode.TooMany)
            BlacklistLogic.OnFull();
        else
            UIHelper.Toast(result switch { Success => "add_success", RoomResultCode.NotForHim => "blacklist_not_him", _ => "blacklist_add_failed" });
    }
}
