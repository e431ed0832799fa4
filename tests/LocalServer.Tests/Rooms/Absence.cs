namespace Vorna.LocalServer.Tests;

static class Absence
{
    /// <summary>A guest's line breaks, and the server knows it: he is away in the time that passes then.</summary>
    public static void Vanish(this RoomClient guest, ServerHost host)
    {
        guest.Dispose();
        Assert.True(SpinWait.SpinUntil(() => host.Play((Vorna.LocalServer.Rooms rooms) => rooms.GuestOf(guest.Id)?.Connection == null), TimeSpan.FromMinutes(1)));
    }
}
