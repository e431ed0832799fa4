using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Vorna.LocalServer;

/// <summary>Opens the sealed bodies of the web services and proves who sent them.</summary>
sealed class RequestCipher(ServerKeys keys, DeploymentSettings settings)
{
    const int IvLength = 16;

    /// <summary>
    /// The body is Base64 of IV and AES-CBC text under a key that travels sealed in a header.
    /// Null when it was not made for this server or was changed on the way.
    /// </summary>
    public JsonObject? Open(string sealedKey, string sealedBody)
    {
        try
        {
            using var aes = Aes.Create();
            aes.Key = keys.Rest.Decrypt(Convert.FromBase64String(sealedKey), RSAEncryptionPadding.Pkcs1);
            var bytes = Convert.FromBase64String(sealedBody);
            if (bytes.Length <= IvLength)
                return null;
            var text = aes.DecryptCbc(bytes.AsSpan(IvLength), bytes.AsSpan(0, IvLength));
            return JsonNode.Parse(text) as JsonObject;
        }
        catch (Exception exception) when (exception is FormatException or CryptographicException or JsonException)
        {
            return null;
        }
    }

    public bool IsSigned(JsonObject body)
    {
        var token = body.Text("token");
        var expected = Md5($"{token}|{body.Text("timeSpan")}|{settings.HttpProof}");
        return SameText(expected, body.Text("sign"));
    }

    public static string Md5(string text) => Convert.ToHexString(MD5.HashData(Encoding.UTF8.GetBytes(text)));

    /// <summary>Takes the same time wherever the texts differ.</summary>
    public static bool SameText(string expected, string given) =>
        CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(expected), Encoding.UTF8.GetBytes(given));
}
