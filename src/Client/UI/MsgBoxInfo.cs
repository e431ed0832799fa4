using Vorna.Engine;

namespace Vorna;

public enum MsgBoxType
{
    NONE = -1,
    OK_CANCEL = 1,
    OK = 2,
    CANCEL = 3,

    /// <summary>Only OK, which leaves the box open.</summary>
    NEVER_CLOSE = 4,
}

/// <summary>Where a text is looked up.</summary>
public enum MsgValueFrom
{
    /// <summary>Nowhere: it is shown as it stands.</summary>
    None = 0,
    Error = 1,
    SocketError = 2,
    RoomSocketError = 3,
    Toast = 4,
    Normal = 5,
}

/// <summary>What a box asks or says. The same words mean the same question, asked anew.</summary>
public interface IQuestion
{
    string Words { get; }
}

/// <summary>A question for the message box: texts, buttons and what follows on each answer.</summary>
public class MsgBoxInfo : IQuestion
{
    string IQuestion.Words => $"{TextValue} {string.Join(' ', Params ?? [])}";

    public string TextTitle = "tip";
    public string TextValue = "";
    public string TextOK = "confirm";
    public string TextCancel = "cancel";

    /// <summary>Text beside the tick; empty keeps the usual one.</summary>
    public string DontAskValue = "";

    /// <summary>Fill the placeholders of the content.</summary>
    public object[]? Params;

    public MsgBoxType MsgBoxType = MsgBoxType.OK_CANCEL;
    public MsgValueFrom MsgValueFrom = MsgValueFrom.Normal;
    public MsgValueFrom OKValueFrom = MsgValueFrom.Normal;
    public MsgValueFrom CancelValueFrom = MsgValueFrom.Normal;

    /// <summary>Whoever answers with this leaves, deletes or ends something, and the button is red wherever it is asked.</summary>
    public static bool IsLoss(string answer) => answer is "delete" or "leave" or "table_leave" or "ids_ui_table_leave" or "bingo_leave" or "spin_finish";

    /// <summary>It has been read, and there is nothing else to say to it: one button of another name offers something.</summary>
    public bool IsNote => (MsgBoxType, TextOK) is (MsgBoxType.OK, "confirm" or "gotit" or "ok");

    /// <summary>Runs while the box is still open.</summary>
    public Action? FunckBeforeOK;

    public Action? FuncOK;
    public Action? FunckBeforeCancel;
    public Action? FuncCancel;
    public Action? FuncClose;

    /// <summary>Shows the tick for "don't ask again"; on OK it is told whether it was set.</summary>
    public Action<bool>? FunckNotPromp;
}

/// <summary>A question with a picture on its buttons.</summary>
public sealed class AdMsgBoxInfo : MsgBoxInfo
{
    /// <summary>What the question is about, above its words; a chest, when there is none.</summary>
    public Sprite? Picture;

    public Sprite? LeftSprite;
    public Sprite? RightSprite;

    /// <summary>Use the window's other button picture.</summary>
    public bool LeftOverride;

    public bool RightOverride;
}
