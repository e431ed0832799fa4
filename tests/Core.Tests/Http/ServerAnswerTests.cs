using VornaSwagger;

namespace Vorna.Tests.Http;

public class ServerAnswerTests
{
    [Fact]
    public void Lists_have_the_shape_that_their_operations_expect()
    {
        using var client = new TestClient();
        NationalityListModel? countries = null;
        List<DeleteReasonModel>? reasons = null;
        VornaSwaggerApi.NationalityList().Then(list => countries = list);
        VornaSwaggerApi.AccountDeleteReasonConfig().Then(list => reasons = list);
        TestApp.Until(() => countries != null && reasons != null);
        Assert.Contains(countries!.result!, country => country.shortName == "ES");
        Assert.All(reasons!, reason => Assert.Contains("FContent", reason.content));
    }
}
