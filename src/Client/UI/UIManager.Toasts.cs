using System.Collections.Frozen;
using System.Globalization;
using Vorna.Engine;

namespace Vorna;

// What passes by: a line over everything, for a moment.
public sealed partial class UIManager
{
    /// <summary>Refusals without a word to the player.</summary>
    public static readonly FrozenSet<int> silentErrors =
    [
        0, ErrorCodeDefine.RefreshTokenError, ErrorCodeDefine.PrizeQuizNotHasResult, ErrorCodeDefine.IapDuplicate,
        ErrorCodeDefine.IapNotFinish, ErrorCodeDefine.NoToast,
        // Whoever asked shows what has changed.
        ErrorCodeDefine.PassHasChanged, ErrorCodeDefine.HelpersGone, ErrorCodeDefine.NumberFree,
    ];

    Toast? m_toast;

    public void MakeToast(string? str, ToastDelayType type = ToastDelayType.ShortDelay, string str2 = "")
    {
        if (string.IsNullOrEmpty(str))
            return;
        if (m_toast.Alive() == null)
        {
            m_toast = SceneNodeAgent.Instantiate<Toast>(Layer(UIFormType.TopPopUp), AssetDefine.ToastBlueprint, Node);
            m_toast?.Node.SetActive(false);
        }
        if (m_toast == null)
            return;
        m_toast.Node.SetAsLastSibling();
        m_toast.MakeToast(str, str2, type);
    }

    /// <summary>For whoever opens a box that says more.</summary>
    public void EndToast() => m_toast.Alive()?.Close();

    public void MakeToast(Common.CustomToast custtomToast, ToastDelayType type = ToastDelayType.ShortDelay) => MakeToast(custtomToast.Content, type);

    public void ToastByID(string id, ToastDelayType type = ToastDelayType.ShortDelay, params object?[] param) =>
        MakeToast(TextFormat.Fill(LocalizationManager.GetLocalizationToastData(id), param), type);

    /// <summary>What comes of the words of this very moment, which would be gone before he can read them: they stand below it.</summary>
    public void ToastWithReason(string id) => MakeToast(LocalizationManager.GetLocalizationToastData(id), str2: m_toast.Alive()?.Unread ?? "");

    public void MakeSpecifyToast(string toast_key, ToastDelayType type = ToastDelayType.ShortDelay) => ToastByID(toast_key, type);

    /// <summary>The text of a result code of the web services. Some codes are no news to the player.</summary>
    public void ToastErrorByID(int id, ToastDelayType type = ToastDelayType.ShortDelay, params object?[] param)
    {
        if (!silentErrors.Contains(id) && ServerFault.IsToBeTold(id))
            ToastErrorByID(Decimal(id), type, param);
    }

    /// <summary>The general text, which some codes ask for by its own, says the code.</summary>
    public void ToastErrorByID(string id, ToastDelayType type = ToastDelayType.ShortDelay, params object?[] param) =>
        MakeToast(TextFormat.Fill(LocalizationManager.GetErrorData(id, out _), param.Length > 0 ? param : [id]), type);

    /// <summary>The text of a result code of the hall or the board game.</summary>
    public void ToastSocketError(int key, ToastDelayType type = ToastDelayType.ShortDelay, params object?[] param)
    {
        if (key is not (0 or (int)GameHall.ErrorCode.Blank))
            MakeToast(TextFormat.Fill(LocalizationManager.GetSocketError(Decimal(key), out _), param), type);
    }

    public void ToastSocketError(Common.ErrorCode code, ToastDelayType type = ToastDelayType.ShortDelay, params object?[] param) =>
        ToastSocketError((int)code, type, param);

    public void ToastSocketError(GameHall.ErrorCode code, ToastDelayType type = ToastDelayType.ShortDelay, params object?[] param) =>
        ToastSocketError((int)code, type, param);

    public void ToastRoomError(Common.ErrorCode code, ToastDelayType type = ToastDelayType.ShortDelay, params object?[] param) =>
        ToastSocketError((int)code, type, param);

    /// <summary>The text of a result code of the chat rooms.</summary>
    public void ToastRoomError(int code, ToastDelayType type = ToastDelayType.ShortDelay, params object?[] param) =>
        MakeToast(TextFormat.Fill(LocalizationManager.GetRoomSocketError(Decimal(code), out _), param), type);

    /// <summary>The answer of a control whose feature is still to come.</summary>
    public void NotOpenYet() => ToastByID("not_open_yet");

    /// <summary>Whether a window or page is there to be shown.</summary>
    public static bool HasTemplate(UIData data) => Templates.Exists(data.path);

    static string Decimal(int code) => code.ToString(CultureInfo.InvariantCulture);
}
