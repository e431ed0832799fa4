using System.Net.Http.Headers;
using Vorna.Engine;

namespace Vorna;

/// <summary>Puts files where others can load them. The address was given for one file, so nothing is ever replaced there.</summary>
public static class S3Utils
{
    public static async Task<bool> S3Upload(string localfilePath, string url, CancellationToken stopped = default)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out var address))
            return false;
        try
        {
            using var request = new HttpRequestMessage(HttpMethod.Put, address) { Content = new ByteArrayContent(await Workers.Run(() => FinishedFile.Read(localfilePath, File.ReadAllBytes))) };
            request.Content.Headers.ContentType = new MediaTypeHeaderValue("application/octet-stream");
            request.Headers.TryAddWithoutValidation("If-None-Match", "*");
            return (await HttpTransport.SendAsync(request, stopped: stopped)).Error.Length == 0;
        }
        catch (Exception x) when (x is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }
}
