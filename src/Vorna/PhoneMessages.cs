using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna;

/// <summary>The server of this machine has no phone company, so its messages appear where it runs.</summary>
public static class PhoneMessages
{
    /// <summary>It stays in sight as long as somebody is asked for it, and comes back to whoever is asked again while it is good.</summary>
    public static void ShowCode(string address, string code) => Loom.QueueOnMainThread(() => UIManager.Inst.ShowTopNotice(new TopNoticeData
    {
        message = TextFormat.Fill(LocalizationManager.GetLocalizationToastData("code_for"), PhoneNumbers.InSentence(address), code),
        isNeeded = static () => Scene.FindComponent<CodeField>()?.GetComponentInParent<BaseUI>() is { } asking && asking == UIManager.Inst.TopestPop.Top,
        subject = address,
        goodUntil = Clock.RealTime + VerificationCodes.Lifetime,
    }));
}
