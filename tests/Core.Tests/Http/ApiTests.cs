using System.Collections.Concurrent;
using System.Reflection;
using System.Security.Cryptography;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna.Tests.Http;

/// <summary>Every call of the two web interfaces goes to the service and the path of its name.</summary>
public sealed class ApiTests : IDisposable
{
    readonly ConcurrentQueue<string> heard = [];
    readonly Peer peer;

    public ApiTests()
    {
        TestApp.Start();
        peer = Peer.ForRequests(path =>
        {
            heard.Enqueue(path);
            return (200, """{"resultCode":512}""");
        });
        using var key = RSA.Create(2048);
        var publicKey = Convert.ToBase64String(key.ExportSubjectPublicKeyInfo());
        DeploymentSettings.Current = new DeploymentSettings
        {
            AccountUrl = peer.Web + "/account",
            PayUrl = peer.Web + "/pay",
            ActivityUrl = peer.Web + "/activity",
            MailUrl = peer.Web + "/mail",
            RoomApiUrl = peer.Web + "/rooms",
            LogUrl = peer.Web + "/log",
            RestPublicKey = publicKey,
            RoomPublicKey = publicKey,
        };
    }

    public void Dispose()
    {
        Scene.Current.Quit();
        peer.Dispose();
    }

    [Fact]
    public void Rest_operations()
    {
        var operations = CallAll(typeof(VornaSwaggerApi));
        Assert.NotEmpty(operations);
        // Not as many as there are: some are asked for twice, since others change what they tell.
        TestApp.Settle();
        var paths = operations.Select(name => (string)typeof(VornaSwaggerProtocal).GetField(name)!.GetRawConstantValue()!);
        Assert.Empty(paths.Except(heard.Select(path => path[path.IndexOf('/', 1)..])));
        Assert.Contains("/mail/VornaGame/GameMail/MailList", heard);
        Assert.Contains("/pay/VornaGame/Order/GooglePayValidate", heard);
        Assert.Contains("/account/VornaGame/V2/AccountRelation/RefreshAccountToken", heard);
        Assert.Contains("/activity/VornaGame/V2/SKin/FragmentComposeConfig", heard);
    }

    [Fact]
    public void Room_calls()
    {
        var calls = CallAll(typeof(RoomApi));
        Assert.NotEmpty(calls);
        TestApp.Settle();
        Assert.Contains("/rooms/room/gift_title_list", heard);
        Assert.Contains("/rooms/search/user", heard);
    }

    static List<string> CallAll(Type api)
    {
        var calls = api.GetMethods(BindingFlags.Public | BindingFlags.Static | BindingFlags.DeclaredOnly);
        foreach (var call in calls)
            call.Invoke(null, [.. call.GetParameters().Select(parameter => Activator.CreateInstance(parameter.ParameterType))]);
        return [.. calls.Select(call => call.Name)];
    }
}
