using Vorna.Engine;
using VornaSwagger;

namespace Vorna.Tests.Http;

public sealed class NoConnectionTests : IDisposable
{
    const string Nobody = "http://127.0.0.1:1";

    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static bool IsTold => Scene.FindComponent<Toast>() is { Node.ActiveInHierarchy: true };

    [Fact]
    public void Whose_tap_no_server_answers_reads_it_but_nobody_hears_of_what_the_game_asks_by_itself()
    {
        var failed = 0;
        var button = new Node("button", Scene.Current.Root) { SizeDelta = new(100, 100) };
        button.AddComponent<Image>();
        button.AddComponent<Button>().onClick.Add(Ask);
        TestApp.Run(0.1);
        Ask();
        TestApp.Until(() => failed == 1);
        Assert.False(IsTold);
        Pointer.Tap(button);
        TestApp.Until(() => failed == 2);
        Assert.True(IsTold);

        void Ask() => VornaSwaggerClient.CreatePromise<object, bool>(null, Nobody, VornaSwaggerProtocal.AccountRelateInfo, RequestType.Post).Catch(_ => failed++);
    }
}
