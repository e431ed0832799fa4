namespace Vorna;

/// <summary>Hands what friends elsewhere shall see to another program, or to the player himself.</summary>
static class Sharing
{
    public const string FacebookApp = "com.facebook.katana", WhatsAppApp = "com.whatsapp";

    /// <summary>Whether the program is there. The player is told when it isn't.</summary>
    /// <param name="app">Empty for the player's own way.</param>
    public static bool Reaches(string app)
    {
        if (app.Length == 0 || OSUtils.isAppInstalled(app))
            return true;
        UIManager.Inst.ToastByID(app == WhatsAppApp ? "share_01" : "share_04", ToastDelayType.MiddleDelay);
        return false;
    }

    /// <summary>Asks friends elsewhere to come and play, with the player's number.</summary>
    public static void InviteFriends()
    {
        if (Reaches(FacebookApp))
            Share(TextFormat.Fill(LocalizationManager.GetLocalizationData("share_invite_code"), PlayerData.Inst.m_prettyID) + ShareDefine.DefaultShareLink, null);
    }

    /// <summary>It counts only if it worked.</summary>
    public static void Share(string text, string? picture, Action? shared = null) => OSUtils.Share(text, picture, isShared =>
    {
        if (!isShared)
            return;
        HallNet.Inst.SendShareRequest();
        shared?.Invoke();
    });
}
