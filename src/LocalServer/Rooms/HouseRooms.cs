using Microsoft.AspNetCore.Http;

namespace Vorna.LocalServer;

/// <summary>What assets/Rooms holds: the rooms that are always there, the labels that rooms can have, and the pictures for their covers.</summary>
[Service]
sealed class HouseRooms
{
    /// <summary>The number of the first one; the others follow it.</summary>
    public const long First = 100_001;

    const string Folder = "/covers/";
    const string FirstCover = "cover-sunset";

    readonly string folder;
    readonly string pictureHost, pageHost;
    readonly Uploads uploads;
    readonly Lazy<Plan> plan;

    public HouseRooms(ServerOptions options, DeploymentSettings settings, Uploads uploads)
    {
        (folder, pictureHost, pageHost, this.uploads) = (Path.Combine(options.AssetsFolder, "Rooms"), settings.PictureUrl, settings.PageUrl, uploads);
        plan = new(() => DataFile.Read<Plan>(options, "Rooms/rooms.json") ?? new Plan([], [], [], []));
    }

    /// <param name="Host">The name of the computer player to whom it belongs.</param>
    /// <param name="Official">The mark that it has in the lists.</param>
    /// <param name="Experience">How far it has come before anybody here has played.</param>
    /// <param name="Club">The name of its members' club.</param>
    /// <param name="Guests">How many of the server's own players are usually there.</param>
    public sealed record HouseRoom(
        string Name, string Notice, string Cover, string Country, int Label, string Host, int Official = 0, int Guests = 3,
        int Layout = Room.Voice, int Experience = 0, string Club = "")
    {
        /// <summary>What stands behind its seats.</summary>
        public int Background { get; init; }

        public string Subject { get; init; } = "";
        public Pastime Habit { get; init; }
        public IReadOnlyList<int> Faces { get; init; } = [];
    }

    sealed record Plan(IReadOnlyList<Label> Labels, IReadOnlyList<RoomKind> Kinds, IReadOnlyList<HouseRoom> Rooms, IReadOnlyList<HouseBanner> Banners)
    {
        public IReadOnlyList<HouseBanner> Activities { get; init; } = [];
    }

    /// <summary>A word about one of the rooms, to which it leads, or about something that has a page of its own.</summary>
    /// <param name="Type">The gifts that the page is about, as clients number them; 0 for none.</param>
    public sealed record HouseBanner(string Picture, Label Title, Label Text, string Room = "", string Page = "", int Type = 0);

    /// <summary>What a room of a kind holds, what it costs in diamonds, and how much it counts in the lists, in hundredths.</summary>
    public sealed record RoomKind(Label Name, int People, int Admins, int Members, int Price, int Rank);

    public sealed record Label(string En, string Ar, string Es, string Pt)
    {
        public string In(int language) => language switch { 2 => Ar, 3 => Es, 4 => Pt, _ => En };
    }

    public IReadOnlyList<RoomKind> Kinds => plan.Value.Kinds;
    public IReadOnlyList<HouseRoom> Rooms => plan.Value.Rooms;
    public IReadOnlyList<HouseBanner> Banners => plan.Value.Banners;
    public IReadOnlyList<Label> Labels => plan.Value.Labels;

    /// <summary>What is told beside the talk of every room. Their pictures are emoji.</summary>
    public IReadOnlyList<HouseBanner> Activities => plan.Value.Activities;

    /// <summary>A room without a cover of its own has the first one.</summary>
    public string AddressOf(string cover) => uploads.Has(cover) ? $"{pictureHost}{Uploads.Folder}{cover}" : $"{pictureHost}{Folder}{(Has(cover) ? cover : FirstCover)}";

    /// <summary>Where a banner's page lies; empty for one that leads to a room.</summary>
    public string PageOf(HouseBanner banner) => banner.Page.Length > 0 ? pageHost + banner.Page : "";

    public string AddressOf(HouseBanner banner) => $"{pictureHost}{Folder}{banner.Picture}";

    /// <summary>The cover behind an address or a file key; null when there is none.</summary>
    public string? Find(string address) => address[(address.LastIndexOf('/') + 1)..] is var name && (Has(name) || uploads.Has(name)) ? name : null;

    [Get(Folder + "*", BeforeLogin = true)]
    public IResult Picture(ApiCall call)
    {
        var name = Path.GetFileName(call.Http.Request.Path.Value!);
        var isEmoji = Activities.Any(activity => activity.Picture == name);
        if (!isEmoji && !Has(name) && plan.Value.Banners.All(banner => banner.Picture != name))
            return Results.NotFound();
        call.Http.Response.Headers.CacheControl = "max-age=86400";
        return Results.File(isEmoji ? Path.Combine(folder, "..", "Textures", "Emoji", $"{name}.webp") : FileOf(name), "image/webp");
    }

    bool Has(string name) => name.StartsWith("cover-", StringComparison.Ordinal) && name.All(letter => char.IsAsciiLetterLower(letter) || letter == '-') && File.Exists(FileOf(name));

    string FileOf(string name) => Path.Combine(folder, $"{name}.webp");
}
