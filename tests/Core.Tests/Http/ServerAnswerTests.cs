using VornaSwagger;

namespace Vorna.Tests.Http;

public class ServerAnswerTests
{
    [Fact]
    public void Lists_have_the_shape_that_their_operations_expect()
    {
        using var client = new TestClient();
        NationalityListModel? countries = null;
        var reasons = "";
        VornaSwaggerApi.NationalityList().Then(list => countries = list);
        VornaSwaggerApi.AccountDeleteReasonConfig().Then(list => reasons = list?.ToJsonString() ?? "");
        TestApp.Until(() => countries != null && reasons.Length > 0);
        Assert.Contains(countries!.result!, country => country.shortName == "ES");
        Assert.StartsWith("[{", reasons);
    }
}
