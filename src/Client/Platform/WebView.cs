using System.Text.Json.Nodes;
using System.Xml;
using System.Xml.Linq;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// Shows the pages of the own server, which are small documents that it draws itself. Any other address opens in the player's browser,
/// and can ask nothing of the game.
/// </summary>
public sealed class WebView : Component
{
    const int LargestPage = 1 << 20;

    /// <summary>Seconds for which banners, which come again and again, are not asked for anew.</summary>
    const int BannerTime = 300;

    const float Patience = 0.3f;

    static readonly AppStatic<Dictionary<string, (string Text, double Until)>> banners = new(static () => []);

    [Bind] readonly float side;

    /// <summary>Only the page itself, without a frame and without a sign while it is on its way.</summary>
    [Bind] readonly bool bare;

    PageBlocks? blocks;
    Node? sign;
    int loads;
    bool wasHidden;

    public string Url { get; private set; } = "";

    public bool IsDrawn => blocks != null;

    /// <summary>The page asks something. Only pages of the own server can.</summary>
    public Listeners<PageMessage> onMessage { get; } = new();

    /// <summary>The page has been read by the player, and can go.</summary>
    public Listeners onClosing { get; } = new();

    /// <summary>Whether the page has come.</summary>
    public Listeners<bool> onLoaded { get; } = new();

    /// <summary>The last page is seen until the next one is there, unless that takes long or the window has been closed meanwhile.</summary>
    public async void Load(string url)
    {
        var load = ++loads;
        Url = url;
        if (!IsOwn(url))
        {
            OSUtils.OpenURL(url);
            Show("Elsewhere", () => OSUtils.OpenURL(url));
            onLoaded.Invoke(true);
            return;
        }
        if (bare && banners.Value.TryGetValue(url, out var known) && known.Until > Clock.RealTime && Draw(known.Text))
        {
            onLoaded.Invoke(true);
            return;
        }
        if (bare || wasHidden || !IsDrawn)
            ShowWaiting();
        else
            After(Patience, ShowWaiting);
        wasHidden = false;
        using var request = new HttpRequestMessage(HttpMethod.Get, url);
        var answer = await HttpTransport.SendAsync(request, largest: LargestPage);
        if (this.Alive() == null || load != loads)
            return;
        CancelScheduled(nameof(ShowWaiting));
        var wasEmpty = !IsDrawn;
        var hasCome = answer.Error.Length == 0 && Draw(answer.Text);
        if (hasCome && wasEmpty && !bare)
            WindowMotion.Fade(Node.GetOrAddComponent<AlphaGroup>(), 0, 1, WindowMotion.DimTime);
        if (!hasCome)
        {
            Log.Warning($"{url}: {(answer.Error.Length > 0 ? answer.Error : "no page")}");
            Show("Failed", () => Load(url));
        }
        else if (bare)
        {
            banners.Value[url] = (answer.Text, Clock.RealTime + BannerTime);
        }
        onLoaded.Invoke(hasCome);
    }

    /// <summary>Shows a page that is at hand already.</summary>
    public bool Draw(string text)
    {
        if (Parse(text) is not { } page)
            return false;
        Clear();
        blocks = new PageBlocks(Node, bare ? "Bare" : "Frame", side, Ask);
        blocks.Draw(page);
        return true;
    }

    /// <summary>What is still on its way is not shown any more.</summary>
    public void Stop()
    {
        loads++;
        CancelScheduled(nameof(ShowWaiting));
        Clear();
    }

    /// <summary>
    /// Answers a page: <c>name("…")</c> puts the word, or the members of the object that it holds, into the places that its texts keep for them. A page knows no
    /// other scripts.
    /// </summary>
    public void RunScript(string script)
    {
        if (script.IndexOf('(') is not (var open and > 0) || !script.EndsWith(')') || open == script.Length - 2)
            return;
        var answer = JsonNode.Parse(script[(open + 1)..^1]);
        if (answer is JsonValue word && word.TryGetValue<string>(out var text))
            answer = text.StartsWith('{') ? JsonText.Read<JsonObject>(text) : new JsonObject { [script[..open]] = text };
        if (answer is JsonObject members)
            blocks?.Fill(members);
    }

    /// <summary>By scheme, host, port and folder: an address that only begins like one of ours is a stranger's.</summary>
    public static bool IsOwn(string url) =>
        Uri.TryCreate(url, UriKind.Absolute, out var address) && Uri.TryCreate(DeploymentSettings.Current.PageUrl, UriKind.Absolute, out var own)
        && address.UserInfo.Length == 0
        && Uri.Compare(address, own, UriComponents.SchemeAndServer, UriFormat.Unescaped, StringComparison.OrdinalIgnoreCase) == 0
        && address.AbsolutePath.StartsWith(own.AbsolutePath.TrimEnd('/') + "/", StringComparison.Ordinal);

    protected override void OnDisabled() => wasHidden = true;

    protected override void OnDestroyed() => Stop();

    void Ask(PageMessage message)
    {
        if (message.Is("close"))
            onClosing.Invoke();
        else
            onMessage.Invoke(message);
    }

    static XElement? Parse(string text)
    {
        try
        {
            using var reader = XmlReader.Create(new StringReader(text), new XmlReaderSettings { DtdProcessing = DtdProcessing.Prohibit });
            return XElement.Load(reader);
        }
        catch (XmlException x)
        {
            Log.Exception(x, "reading a page");
            return null;
        }
    }

    void Clear()
    {
        blocks?.Clear();
        blocks = null;
        sign.Alive()?.Destroy();
        sign = null;
    }

    void ShowWaiting() => Show("Waiting", null);

    void Show(string name, Action? tapped)
    {
        Clear();
        if (bare)
            return;
        sign = Templates.Create($"Blueprints/Pages/{name}", Node);
        if (tapped != null)
            sign?.GetComponentInChildren<Button>()?.onClick.Add(tapped);
    }
}
