using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;

namespace Vorna.LocalServer.Tests;

/// <summary>Players who have linked their phones pay at the cashier, and fetch what they have paid for.</summary>
public abstract class CustomerTests : ServerTests
{
    string code = "";

    protected async Task<TestClient> SignUp(string number)
    {
        host.Messages.CodeSent += (_, sent) => code = sent;
        using var stranger = new TestClient(host.Settings);
        await stranger.Post("/VornaGame/V2/AccountRelation/GeeTestJudAdd", new() { ["mobile"] = number, ["areaCode"] = "49", ["codeType"] = 1 });
        return await TestClient.LogIn(host, "MobileRegisterBySmsCode", new()
        {
            ["mobile"] = number,
            ["areaCode"] = "49",
            ["smsCode"] = code,
            ["password"] = "8f08ece610f24cb3bcc886f76ec7c92c",
        });
    }

    /// <param name="prepared">The order that the server has written down before; 0 without one.</param>
    protected static JsonObject Order(TestClient buyer, string order, string product, long prepared = 0)
    {
        var profile = Convert.ToHexStringLower(MD5.HashData(Encoding.ASCII.GetBytes($"{buyer.Id}")))[8..24];
        return new() { ["productId"] = product, ["obfuscatedProfileId"] = $"{profile}|{order}", ["obfuscatedAccountId"] = $"{profile}|{(prepared > 0 ? prepared : "")}" };
    }

    protected static Task<JsonNode> Validate(TestClient buyer, string token, int product) =>
        buyer.Post("/VornaGame/Order/GooglePayValidate", new() { ["productId"] = product, ["purchaseToken"] = token });

    protected static int Code(JsonNode reply) => reply["resultCode"]!.GetValue<int>();

    protected static string TokenIn(JsonNode model)
    {
        var payload = JsonNode.Parse(model["receipt"]!.GetValue<string>())!["Payload"]!.GetValue<string>();
        return JsonNode.Parse(JsonNode.Parse(payload)!["json"]!.GetValue<string>())!["purchaseToken"]!.GetValue<string>();
    }
}
