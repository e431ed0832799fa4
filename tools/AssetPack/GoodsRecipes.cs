/*
 * Turns a good into the bytes of its bundle, and into the picture that shows it in lists. Make
 * chooses by kind which drawings, templates, settings and sounds go into a BundleWriter, while
 * Picture, MakeOnSeat and FilmOf supply what else is published for a good. Files are found through
 * ArtOf and FolderOf, or through the good's own Picture path below the assets. GoodsPack calls in
 * from parallel workers: each call makes its own writer, images and XML trees, and the shared
 * tables are only read.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Xml.Linq;
using SkiaSharp;

namespace Vorna.AssetPack;

/// <summary>What the bundle of each kind of goods holds, made from its drawings.</summary>
sealed class GoodsRecipes(string assets)
{
    /// <summary>
    /// Columns and rows of pips fall at 42, 80 and 118 in the units of the drawing, so the drawings
    /// of dice have to be laid out for these places.
    /// </summary>
    const int PipDistance = 38, DieMiddle = 80;

    /// <summary>From this quality on frames move; only the best bubbles and boards do, and the best dice celebrate doubles.</summary>
    const int MovingQuality = 3, BestQuality = 4;

    /// <summary>
    /// The order counts: the index becomes the sprite name of a piece, the first side is the one
    /// that Picture shows, and boards skip the first.
    /// </summary>
    static readonly string[] sides = ["red", "green", "yellow", "blue"];

    /// <summary>Where the pips of a face lie: columns and rows from the middle.</summary>
    static readonly (int X, int Y)[][] faces =
    [
        [(0, 0)],
        [(-1, -1), (1, 1)],
        [(-1, -1), (0, 0), (1, 1)],
        [(-1, -1), (1, -1), (-1, 1), (1, 1)],
        [(-1, -1), (1, -1), (0, 0), (-1, 1), (1, 1)],
        [(-1, -1), (1, -1), (-1, 0), (1, 0), (-1, 1), (1, 1)],
    ];

    /// <summary>The edges of a bubble that keep their size: left, top, right, bottom.</summary>
    static readonly int[] bubbleBorder = [64, 62, 64, 50];

    /// <summary>What hangs on the corners of a room's frame keeps its size too.</summary>
    static readonly int[] roomFrameBorder = [110, 110, 110, 110];

    public byte[] Make(Good good)
    {
        var bundle = new BundleWriter();
        var art = ArtOf(good);
        switch (good.Kind)
        {
            case GoodsKind.Dice:
                // The sprites are named by the number of pips, "1" to "6", so the order of the
                // faces table must not change.
                bundle.AddAtlas("Atlas", [.. faces.Select((pips, face) => ($"{face + 1}", Face(art + ".svg", pips), (int[]?)null))]);
                // The colour of the edge is read from the drawing itself and so follows when the
                // die is recoloured.
                bundle.AddText("config", Config(good, ("showType", 0), ("edge", EdgeOf(art + ".svg"))));
                if (good.Quality == BestQuality)
                    bundle.AddText("effect_SkeletonData", Figure(good, "double"), "template");
                break;
            case GoodsKind.Pieces:
                // Unlike the faces of dice, pieces are named from zero: "0" is red and "3" is
                // blue.
                bundle.AddAtlas("Atlas", [.. sides.Select((side, area) => ($"{area}", Drawing.Draw($"{art}-{side}.svg"), (int[]?)null))]);
                bundle.AddText("config", Config(good, ("showStep", false)));
                break;
            case GoodsKind.Boards:
                bundle.AddPicture("bg", "texture", Drawing.Draw($"{art}-table.svg"));
                bundle.AddPicture("board", "sprite", Drawing.Draw($"{art}.svg"));
                // Red is left out, so the sprites are board-green, board-yellow and board-blue
                // beside the plain board.
                foreach (var side in sides.Skip(1))
                    bundle.AddPicture($"board-{side}", "sprite", Drawing.Draw($"{art}-{side}.svg"));
                bundle.AddText("config", Config(good));
                AddMoving(bundle, good, BestQuality);
                break;
            case GoodsKind.BingoCards:
                bundle.AddPicture("board", "sprite", Drawing.Draw($"{art}.svg"));
                break;
            case GoodsKind.BingoStamps:
                // Comes through Picture and is therefore at most 400 pixels wide, while the board
                // of a card keeps its own size.
                bundle.AddPicture("click", "sprite", Picture(good));
                break;
            case GoodsKind.Bubbles:
                var bubble = Drawing.Draw($"{art}.svg");
                // One drawing goes into the sheet twice, under a name with the good's id and under
                // a fixed one. The tail has no border and so gets no entry among the borders.
                bundle.AddAtlas("Atlas",
                    ($"bubbles_{good.Id}", bubble, bubbleBorder), ("crbg", bubble, bubbleBorder), ($"bubbles_angle_{good.Id}", Drawing.Draw($"{art}-tail.svg"), null));
                bundle.AddText("config", Config(good));
                AddMoving(bundle, good, BestQuality);
                break;
            case GoodsKind.Captures or GoodsKind.Arrivals:
                bundle.AddText("vfx", Figure(good, good.Art), "template");
                break;
            case GoodsKind.Covers:
                bundle.AddPicture("static", "texture", Drawing.Draw($"{art}.svg"));
                bundle.AddText("config", Config(good, ("isDynamic", false)));
                break;
            case GoodsKind.Adornments:
                bundle.AddPicture("adornment", "sprite", Picture(good));
                bundle.AddText("config", Config(good, ("isDynamic", false), ("scale", 0.7)));
                break;
            case GoodsKind.PageStyles:
                bundle.AddText("config", Config(good));
                break;
            case GoodsKind.RoomBackgrounds:
                bundle.AddPicture("Texture", "texture", Drawing.Draw($"{art}.svg"));
                break;
            case GoodsKind.Entrances or GoodsKind.Tags:
                bundle.AddText("animation_SkeletonData", Figure(good, good.Art), "template");
                break;
            case GoodsKind.Stickers or GoodsKind.MicEmojis or GoodsKind.MicRipples:
                bundle.AddPicture("icon", "sprite", Drawing.Draw(Path.Combine(assets, good.Picture)));
                bundle.AddText("animation_SkeletonData", Figure(good, "moving"), "template");
                break;
            case GoodsKind.RoomFrames:
                // AddPicture takes no border, so this calls Add directly, with the file name that
                // AddPicture would have formed.
                bundle.Add("icon", "sprite", "icon.png", Drawing.Png(Drawing.Draw(Path.Combine(assets, good.Picture))), roomFrameBorder);
                bundle.AddText("animation_SkeletonData", Figure(good, "moving"), "template");
                break;
            case GoodsKind.RoomGifts or GoodsKind.RoomCars:
                bundle.AddPicture(good.Bundle, "texture", Drawing.Draw(Path.Combine(assets, good.Picture)));
                // These kinds must have a Gift. Without one this throws a NullReferenceException,
                // which GoodsPack doesn't gather as a fault. The effect is the good's own id when
                // it names one, otherwise 0.
                bundle.AddText("config", Config(good, ("id", good.Id), ("effect", good.Gift!.Effect.Length > 0 ? good.Id : 0),
                    ("head", new JsonArray([.. good.Gift.Head.Select(number => (JsonNode)number)]))));
                break;
            case GoodsKind.Throws:
                bundle.AddPicture("icon", "sprite", Picture(good));
                bundle.AddText("gift_SkeletonData", Figure(good, good.Art), "template");
                // The good's own settings have to name the sound: a value "splash" reads
                // Sound/splash.mp3 below the assets. The same setting also ends up in the config
                // text, since Config copies them all.
                bundle.Add("sound", "sound", "sound.mp3", File.ReadAllBytes(Path.Combine(assets, "Sound", $"{good.Config!["sound"]}.mp3")));
                bundle.AddText("config", Config(good, ("EName", "icon"), ("PName", "icon"), ("hasSound", true), ("fps", 0), ("frame", 0), ("rotate", false), ("yflip", false)));
                break;
            default:
                // Kinds without a case of their own get just an icon; among them, frames of
                // quality 3 and above also get a moving figure.
                bundle.AddPicture("icon", "sprite", Drawing.Draw($"{art}.svg"));
                if (good.Kind == GoodsKind.Frames)
                    AddMoving(bundle, good, MovingQuality);
                break;
        }
        return bundle.ToBytes();
    }

    /// <summary>A gift that moves on a seat.</summary>
    public byte[] MakeOnSeat(Good gift)
    {
        var bundle = new BundleWriter();
        bundle.AddPicture("icon", "sprite", Drawing.Draw(Path.Combine(assets, gift.Picture)));
        // Figure has already put the ordinary bundle's name into the paths. They are turned to the
        // bundle for seats, because the icon packed here lies in that one.
        bundle.AddText("animation_SkeletonData", Figure(gift, "onSeat").Replace($"Skins/{gift.Bundle}/", $"Skins/{gift.Id + GoodsCatalogue.OnSeat}/"), "template");
        return bundle.ToBytes();
    }

    void AddMoving(BundleWriter bundle, Good good, int fromQuality)
    {
        if (good.Quality >= fromQuality)
            bundle.AddText("animation_SkeletonData", Figure(good, "moving"), "template");
    }

    /// <summary>What shops and lists show: a five, the red figure, and boards on their ground.</summary>
    public SKImage Picture(Good good)
    {
        const int MostWidth = 400;
        var art = ArtOf(good);
        // The order of the arms counts. Ripples, room frames and boards are put together from
        // several layers even when they name a picture, so they stand before the arm that draws a
        // named picture as it is.
        var picture = good.Kind switch
        {
            GoodsKind.MicRipples => RoundHead(Look(good.Picture)),
            GoodsKind.RoomFrames => RoundGarden(Look(good.Picture)),
            GoodsKind.Boards => OnGround(good.Picture.Length > 0 ? Path.Combine(assets, Path.ChangeExtension(good.Picture, null)) : art),
            _ when good.Picture.Length > 0 => Drawing.Draw(Path.Combine(assets, good.Picture)),
            GoodsKind.Dice => Face(art + ".svg", faces[4]),
            GoodsKind.Pieces => Drawing.Draw($"{art}-{sides[0]}.svg"),
            _ => Drawing.Draw($"{art}.svg"),
        };
        // Only wide pictures shrink: 800 by 600 becomes 400 by 300, while one 300 wide stays as it
        // is.
        return picture.Width > MostWidth ? Drawing.Scale(picture, MostWidth) : picture;
    }

    SKImage Look(string path) => Drawing.Draw(Path.Combine(assets, path));

    /// <summary>A board lies on the upper end of its table.</summary>
    static SKImage OnGround(string art)
    {
        const float Edge = 90, Corner = 150;
        // The path comes without its ending, because the board and its table are both found by
        // adding to it.
        var board = Drawing.Draw(art + ".svg");
        var place = SKRect.Create(board.Width, board.Height);
        // A piece as large as the board is cut from the table's upper left corner, so the ground
        // is neither squeezed nor stretched.
        var ground = Drawing.Draw(art + "-table.svg").Subset(SKRectI.Round(place));
        // Inflating by a negative amount shrinks: a board 1000 wide is drawn 820 wide, with 90 of
        // the ground showing on each side.
        return Drawing.Layers(board.Width, board.Height, (ground, place, Corner), (board, SKRect.Inflate(place, -Edge, -Edge), 0));
    }

    /// <summary>Ripples are seen round a head,</summary>
    SKImage RoundHead(SKImage ripple)
    {
        const float HeadSize = 140;
        var head = SKRect.Create((ripple.Width - HeadSize) / 2, (ripple.Height - HeadSize) / 2, HeadSize, HeadSize);
        var face = head;
        // Moves the face down by 8.4 pixels against the circle behind it.
        face.Offset(0, HeadSize * 0.06f);
        // The layers go from bottom to top. A radius of half the size cuts the cover to a circle;
        // the face and the ripple have radius 0 and are not cut.
        return Drawing.Layers(ripple.Width, ripple.Height, (Look("Textures/Look/cover-sunset.svg"), head, HeadSize / 2), (Look("Textures/Emoji/face-lina.webp"), face, 0), (ripple, SKRect.Create(ripple.Width, ripple.Height), 0));
    }

    /// <summary>and frames of rooms round a picture.</summary>
    SKImage RoundGarden(SKImage frame)
    {
        const float Edge = 28, Corner = 48, ToySize = 132, ToyTop = 84;
        // Leaves 28 pixels free on each side, so within a frame 400 wide the garden is 344 wide.
        var inside = SKRect.Create(Edge, Edge, frame.Width - 2 * Edge, frame.Height - 2 * Edge);
        // The frame comes last, so that it covers the edges of the garden and whatever of the toy
        // reaches beneath it.
        return Drawing.Layers(frame.Width, frame.Height, (Look("Textures/Look/cover-garden.svg"), inside, Corner),
            (Look("Textures/Emoji/teddy.webp"), SKRect.Create((frame.Width - ToySize) / 2, ToyTop, ToySize, ToySize), 0), (frame, SKRect.Create(frame.Width, frame.Height), 0));
    }

    /// <summary>What moves over a background, and the name under which clients ask for it; null for one that stands still.</summary>
    public (string File, string Name)? FilmOf(Good good) =>
        good is { Kind: GoodsKind.RoomBackgrounds, Config: { } config } && config.ContainsKey("moves") ? (ArtOf(good) + ".json", $"video_10{good.Id - GoodsCatalogue.FirstBackground}.mp4") : null;

    /// <summary>Figures are templates. They can show the pictures of their own bundle, and those that come with the game.</summary>
    string Figure(Good good, string name) => File.ReadAllText(Path.Combine(FolderOf(good), name + ".blueprint")).Replace("{id}", good.Bundle);

    /// <summary>
    /// The folder is named after the kind in camel case: RoomFrames lie in "roomFrames". Renaming a
    /// member of GoodsKind therefore means renaming its folder.
    /// </summary>
    string FolderOf(Good good) => Path.Combine(assets, GoodsCatalogue.Folder, JsonNamingPolicy.CamelCase.ConvertName(good.Kind.ToString()));

    /// <summary>
    /// Has no ending; callers add one, such as ".svg", "-table.svg" or ".json".
    /// </summary>
    string ArtOf(Good good) => Path.Combine(FolderOf(good), good.Art);

    /// <summary>
    /// The usual values go in first and the good's own settings replace them by name: an adornment
    /// that sets scale to 1 gets 1 instead of 0.7 and keeps isDynamic.
    /// </summary>
    static string Config(Good good, params (string Name, JsonNode Value)[] usual)
    {
        var config = new JsonObject(usual.Select(value => KeyValuePair.Create(value.Name, (JsonNode?)value.Value)));
        // A JsonNode can have only one parent, so setting the good's own node here would throw;
        // the clone also leaves the good unchanged.
        foreach (var (name, value) in good.Config ?? [])
            config[name] = value?.DeepClone();
        return config.ToJsonString();
    }

    /// <summary>The lower edge is drawn first, beneath the face.</summary>
    static string EdgeOf(string file)
    {
        // Only a rect directly below the root is found, and it needs a fill attribute. The name
        // has to carry the root's namespace, or the search would find nothing in an SVG.
        var drawing = XDocument.Load(file).Root!;
        return (string)drawing.Element(drawing.Name.Namespace + "rect")!.Attribute("fill")!;
    }

    /// <summary>
    /// A single pip is drawn larger and six are drawn smaller; other counts keep the size of the
    /// drawing.
    /// </summary>
    static double PipScale(int pips) => pips switch { 1 => 1.5, 6 => 0.86, _ => 1 };

    /// <summary>The drawing of a die is blank; it brings its pip, and the groups into which pips and their shade go.</summary>
    static SKImage Face(string file, (int X, int Y)[] pips)
    {
        // Loaded anew for each face, because the loop adds pips to the tree; a shared one would
        // keep those of the face before.
        var drawing = XDocument.Load(file);
        var root = drawing.Root!.Name.Namespace;
        // Pips and shade get the same places, so every pip has its shade; groups with other ids
        // stay as they are.
        foreach (var group in drawing.Descendants(root + "g").Where(group => (string?)group.Attribute("id") is "pips" or "shade"))
        {
            foreach (var (x, y) in pips)
            {
                // Invariant formatting writes 0.86 with a point in every culture, as SVG needs.
                // For six pips, column -1 and row 1 give "translate(42 118) scale(0.86)".
                var place = FormattableString.Invariant($"translate({DieMiddle + x * PipDistance} {DieMiddle + y * PipDistance}) scale({PipScale(pips.Length)})");
                group.Add(new XElement(root + "use", new XAttribute("href", "#pip"), new XAttribute("transform", place)));
            }
        }
        return Drawing.DrawText(drawing.ToString());
    }
}
