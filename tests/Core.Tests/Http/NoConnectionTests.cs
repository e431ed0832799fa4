using System.Numerics;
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
    public void Who_taps_while_no_server_answers_reads_it_and_who_rests_does_not()
    {
        TestApp.Run(2);
        Ask();
        Assert.False(IsTold);
        Pointer.Tap(new Vector2(1, 1));
        Ask();
        Assert.True(IsTold);
    }

    static void Ask()
    {
        var hasFailed = false;
        VornaSwaggerClient.CreatePromise<object, bool>(null, Nobody, VornaSwaggerProtocal.AccountRelateInfo, RequestType.Post).Catch(_ => hasFailed = true);
        TestApp.Until(() => hasFailed);
    }
}
