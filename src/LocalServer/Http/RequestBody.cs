using System.Text.Json.Nodes;

namespace Vorna.LocalServer;

/// <summary>What stands in a request. A member that is missing or odd counts as empty, or as 0.</summary>
static class RequestBody
{
    extension(JsonObject body)
    {
        public string Text(string name) => body[name] is JsonValue value ? value.ToString() : "";

        public int Number(string name) => int.TryParse(body.Text(name), out var number) ? number : 0;
    }
}
