namespace Vorna;

/// <summary>Copies what friends elsewhere shall see, for the player to paste there: none of their programs takes it by itself on a computer.</summary>
static class Sharing
{
    /// <summary>Asks friends elsewhere to come and play, with the player's number.</summary>
    public static void InviteFriends() =>
        Share(TextFormat.Fill(LocalizationManager.GetLocalizationData("share_invite_code"), PlayerData.Inst.m_prettyID) + ShareDefine.DefaultShareLink);

    /// <summary>It counts only if it worked.</summary>
    public static void Share(string text, string? picture = null, Action? shared = null) => OSUtils.Share(text, picture, isShared =>
    {
        if (!isShared)
            return;
        HallNet.Inst.SendShareRequest();
        shared?.Invoke();
    });
}
