using Enums;
using Vorna;

namespace ChatRoom;

/// <summary>A line about somebody: what stands before his name and behind it.</summary>
public sealed class NickText
{
    public NickText(ClientUserModel user, string text1, string text2, bool isEnter = false, Pck command = Pck.Heart)
    {
        (this.text1, this.text2, this.isEnter, this.command) = (text1, text2, isEnter, command);
        userModel.SilentValue = user;
    }

    public readonly string text1, text2;

    /// <summary>He has come in. The next one who does takes his place in the line.</summary>
    public readonly bool isEnter;

    /// <summary>The news that the line tells.</summary>
    public readonly Pck command;

    public readonly BindProperty<ClientUserModel> userModel = new();

    /// <summary>Whether he can still be welcomed with a tap.</summary>
    public bool showWelcomeInit, showWelcome, showedWelcome, clickNewUserWelcome;
}
