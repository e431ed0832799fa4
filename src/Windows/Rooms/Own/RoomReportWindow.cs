using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

public enum RoomReportType { PORN = 1, SPAM = 2, VIOLENCE = 3, LEGAL = 4, FRAUD = 5, PHOTO = 6, NAME = 7, ABUSE = 8 }

/// <summary>What a report of the rooms is about.</summary>
public enum ReportType { Room = 1, User = 2, Message = 3 }

/// <summary>A report with a reason and a few words. What could not be sent stays, so that it can be sent again.</summary>
public abstract class RoomReportWindow : PopupUIBase
{
    const int LongestText = 120, Done = 10_000;

    [Bind] readonly Node type = null!;
    [Bind] protected readonly Button submit = null!;
    [Bind("desc/input")] readonly EmojiText.EM_EmojiInputFiled input = null!;
    [Bind("desc/countlimit")] readonly Text limit = null!;

    readonly Dictionary<RoomReportType, Toggle> ToggleItemList = [];

    protected override void InitComponent()
    {
        foreach (var reason in Enum.GetValues<RoomReportType>())
        {
            var toggle = ToggleItemList[reason] = type.Find($"{reason}")!.GetComponent<Toggle>()!;
            toggle.onChanged.Add(_ =>
            {
                ShowReasons();
                ShowSubmit();
            });
        }
        Bind(submit, Submit);
        input.RegisterChangeAction(ShowText);
    }

    protected override void UpdateInfo()
    {
        foreach (var toggle in ToggleItemList.Values)
            toggle.SetWithoutEvent(false);
        ShowReasons();
        input.ClearText();
        ShowText("");
    }

    void ShowReasons()
    {
        foreach (var toggle in ToggleItemList.Values)
            toggle.Node.Find("dis")!.GetComponent<Text>()!.Color = StyleSheet.Colour(toggle.IsOn ? "white" : "ink");
    }

    void ShowText(string text)
    {
        limit.Content = $"{Math.Min(KestroHelper.GetEmojiTextLength(text), LongestText)} / {LongestText}";
        ShowSubmit();
    }

    /// <summary>Nobody accuses somebody of what he hasn't chosen himself.</summary>
    void ShowSubmit() => submit.Interactable = !string.IsNullOrWhiteSpace(input.InputFieldText) && ToggleItemList.Values.Any(static toggle => toggle.IsOn);

    protected abstract void Submit();

    /// <param name="evidence">The key of a picture, or the lines around.</param>
    protected void Send(ReportType source, long about, string evidence)
    {
        UIManager.Inst.ShowBigLoading(60, des: "ids_toast_moment");
        var reason = ToggleItemList.FirstOrDefault(pair => pair.Value.IsOn).Key;
        RoomApi.SearchReport(new ReportReq
        {
            userId = PlayerData.Inst.id,
            Source = (int)source,
            SourceId = about,
            FType = (int)reason,
            Content = input.InputFieldText,
            imgUrl = evidence,
        }).Then(Take).Catch(_ => Fail("ids_toast_noNetError"));
    }

    void Take(ReportRsp reply)
    {
        UIManager.Inst.HideBigLoading();
        if (reply.Code != Done)
        {
            RoomToast.ShowRoomHttpError(reply.Code);
            return;
        }
        UIManager.Inst.ToastByID("ids_toast_Reportedsuccessfully");
        CloseUIForm();
    }

    protected static void Fail(string toast)
    {
        UIManager.Inst.HideBigLoading();
        UIManager.Inst.ToastByID(toast);
    }
}
