using GameHall;

namespace Vorna;

public sealed partial class HallNet
{
    public bool CanShowInvite() => false;

    public void OnMessageInviteGame(MessageInviteGameResponse res)
    {
    }
}
