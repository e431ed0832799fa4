namespace Vorna.LocalServer;

/// <summary>Guests who come for the first time. Whoever makes them by the hundred fills the disk and takes the places of others.</summary>
[Service]
public sealed class NewGuests(ServerClock clock) : TriesByPlace(clock, most: 60, TimeSpan.FromHours(1));
