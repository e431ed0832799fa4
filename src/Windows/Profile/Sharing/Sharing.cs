namespace Vorna;

/// <summary>Copies what friends elsewhere shall see, for the player to paste there: none of their programs takes it by itself on a computer.</summary>
static class Sharing
{
    /// <summary>Asks to come and play, with the code for which a newcomer gets a present, as long as there are such.</summary>
    public static string Invitation => PlayerData.Inst.m_inviteCodeID is { Length: > 0 } code
        ? TextFormat.Fill(LocalizationManager.GetLocalizationData("share_invite_code"), code) : LocalizationManager.GetLocalizationData("sharedes_01");

    /// <summary>The link tells the player's number.</summary>
    public static void InviteFriends() => Share(Invitation + ShareDefine.DefaultShareLink);

    /// <summary>It counts only if it worked.</summary>
    public static void Share(string text, string? picture = null, Action? shared = null) => OSUtils.Share(text, picture, isShared =>
    {
        if (!isShared)
            return;
        HallNet.Inst.SendShareRequest();
        shared?.Invoke();
    });
}
