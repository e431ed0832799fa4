using Microsoft.AspNetCore.Http;

namespace Vorna.LocalServer;

/// <summary>Hands out the files of features that clients fetch when they need them. Whoever runs the server packs them into the folder "Patches" of its data.</summary>
sealed class PatchFiles(ServerOptions options)
{
    [Get("/AutoUploadRes/patch/*/*", BeforeLogin = true)]
    public IResult File(ApiCall call)
    {
        var file = Path.Combine(options.DataFolder, "Patches", Path.GetFileName(call.Http.Request.Path.Value!));
        return System.IO.File.Exists(file) ? Results.File(file, "application/octet-stream") : Results.NotFound();
    }
}
