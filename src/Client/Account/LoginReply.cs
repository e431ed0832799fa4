using System.Text.Json;
using System.Text.Json.Nodes;

namespace Vorna;

/// <summary>The account service's answer to a login.</summary>
sealed record LoginReply(int Code, JsonObject? Data)
{
    public static bool TryParse(string text, out LoginReply reply)
    {
        reply = new LoginReply(-1, null);
        try
        {
            if (JsonText.Parse(text) is not JsonObject answer || !answer.TryGetPropertyValue("resultCode", out var code))
                return false;
            reply = new LoginReply(code.ToInt32(), answer["data"] as JsonObject);
            return true;
        }
        catch (JsonException)
        {
            return false;
        }
    }

    public static bool IsSuccess(string text) => TryParse(text, out var reply) && reply is { Code: ErrorCodeDefine.Success, Data: not null };

    public string? Text(string member) => Data?[member]?.ToString();

    public bool IsTrue(string member) => bool.TryParse(Text(member), out var value) && value;
}
