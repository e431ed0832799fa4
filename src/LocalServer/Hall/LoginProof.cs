using System.Globalization;

namespace Vorna.LocalServer;

/// <summary>
/// Checks who signed a login to a socket. The signature is made with the login token, which never travels again once somebody is in the hall: his line there
/// remembers it as long as it lasts, and nothing else does.
/// </summary>
[Service]
sealed class LoginProof(OnlinePlayers online, Tokens tokens, ServerClock clock, DeploymentSettings settings)
{
    /// <summary>A login that somebody has recorded is worth nothing soon; a clock that goes a little wrong is no harm.</summary>
    static readonly TimeSpan Fresh = TimeSpan.FromMinutes(5);

    public bool IsSigned(int player, string token, string time, string signature) =>
        RequestCipher.SameText(RequestCipher.Md5($"{player}+{token}+{time}+{settings.SocketProof}"), signature);

    /// <summary>Whether this player, who is in the hall, has signed it himself, and just now.</summary>
    public bool IsFromHall(int player, string time, string signature) =>
        online.Find(player) is { } hall && tokens.PlayerOf(hall.Token) == player && IsSigned(player, hall.Token, time, signature)
        && long.TryParse(time, NumberStyles.None, CultureInfo.InvariantCulture, out var seconds) && Math.Abs(clock.Seconds - seconds) <= Fresh.TotalSeconds;
}
