using Vorna.Engine;

namespace Vorna;

// What developers try single things with, on the page "Tests".

/// <summary>H plays eight pictures, one after another.</summary>
public sealed class TestFrame : Component
{
    [Bind] readonly UISpriteAnimationFree m_ani = null!;

    protected override void OnCreated() => m_ani.SetSpriteFrame([.. Enumerable.Range(0, 8).Select(static place => Pictures.Load($"Textures/Look/fruit-{place}")!)]);

    protected override void OnEnabled() => Keys.Pressed.Add(OnKey);

    protected override void OnDisabled() => Keys.Pressed.Remove(OnKey);

    void OnKey(KeyPress key)
    {
        if (key.Name == "H")
            m_ani.Play();
    }
}

/// <summary>R shows the other figure; T and Y let the first one move in two ways.</summary>
public sealed class TestSkeleton : Component
{
    [Bind] readonly string data1 = "", data2 = "";

    protected override void OnEnabled() => Keys.Pressed.Add(OnKey);

    protected override void OnDisabled() => Keys.Pressed.Remove(OnKey);

    void OnKey(KeyPress key)
    {
        if (key.Name is not ("R" or "T" or "Y"))
            return;
        var figure = GetComponent<Skeleton>()!;
        figure.Data = key.Name == "R" ? data2 : data1;
        figure.Play(key.Name switch { "R" => "animation", "T" => "open", _ => "shake" }, loop: true);
    }
}

/// <summary>How names are shortened, letter by letter, in the log.</summary>
public sealed class EmojiTextTest : Component
{
    protected override void OnStarted()
    {
        foreach (var (name, length, hasEnd) in ((string, int, bool)[])[("sss", 3, true), ("ssssssssssssssss1", 16, false), ("WWWWWWWWW", 16, false), ("s试试", 3, true), ("s试", 2, true)])
            Log.Info($"{name}: {KestroHelper.OptimizeName(name, length, hasEnd)}");
    }
}

/// <summary>Arabic that was put into its shapes before, as old files have it.</summary>
public sealed class TestArbic : Component
{
    protected override void OnStarted()
    {
        var text = GetComponent<Text>()!;
        (text.Content, text.Alignment) = ("ﺔﻐﻠﻟا رﺎﻴﺘﺧﺎ\u00A0", "right middle");
    }
}

/// <summary>A tap unpacks a texture that lies among the player's files.</summary>
public sealed class AstcTest : Component
{
    const string Packed = "Astc/output.astc.gz", Unpacked = "Astc/output.astc";

    protected override void OnCreated()
    {
        GetComponent<Button>()!.onClick.Add(static () => EventManager.Invoke(EventEnum.EventTest));
        EventManager.AddEvent(EventEnum.EventTest, this, Unpack);
    }

    protected override void OnDestroyed() => EventManager.RemoveEvent(EventEnum.EventTest, this, Unpack);

    static void Unpack()
    {
        var packed = Path.Combine(Device.PersistentDataPath, Packed);
        if (File.Exists(packed))
            File.WriteAllBytes(Path.Combine(Device.PersistentDataPath, Unpacked), Utils.ReadGzip(File.ReadAllBytes(packed)));
        else
            Log.Info($"There is no {Packed}");
    }
}

/// <summary>What follows the first "&amp;" of a text.</summary>
public sealed class DTest : Component
{
    [Bind] readonly string str = "";

    protected override void OnStarted() => Log.Info(str[(str.IndexOf('&') + 1)..]);
}

public sealed class MD5Test : Component;

/// <summary>Marks a grid that is only there to be looked at.</summary>
public sealed class TestGrid : Component;
