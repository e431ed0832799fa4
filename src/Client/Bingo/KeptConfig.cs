namespace Vorna;

/// <summary>A message of the server that is kept as text for the next start; the app brings one for the very first.</summary>
static class KeptConfig
{
    public static void Write(string file, object message)
    {
        try
        {
            Utils.WriteToCache(file, Convert.ToBase64String(Messages.Encode(message)));
        }
        catch (IOException x)
        {
            Debuger.LogException(x);
        }
    }

    public static T? Read<T>(string file, string packaged) where T : class =>
        Decode<T>(Utils.ReadFileTextFromCache(file)) ?? Decode<T>(AssetLoader.LoadText(packaged));

    static T? Decode<T>(string? text) where T : class
    {
        var bytes = new byte[text?.Length ?? 0];
        return bytes.Length > 0 && Convert.TryFromBase64String(text!, bytes, out var length) && Messages.TryDecode<T>(bytes[..length], out var message) ? message : null;
    }
}
