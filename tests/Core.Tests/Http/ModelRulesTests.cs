using System.Text.Json;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna.Tests.Http;

public class ModelRulesTests
{
    static readonly long now = TimeHelper.ServerSeconds;

    public ModelRulesTests() => App.Restart();

    [Theory]
    [InlineData(false, 0, 0, 0, 0, BoxItemStatus.EMPTY)]
    [InlineData(true, 0, 0, -500, 500, BoxItemStatus.CANQUEUE)]
    [InlineData(true, 0, 0, 500, 900, BoxItemStatus.HIDECANQUEUE)]
    [InlineData(true, 500, 900, 0, 0, BoxItemStatus.QUEUEDD)]
    [InlineData(true, -500, 500, 0, 0, BoxItemStatus.COUNTINGDOWN)]
    [InlineData(true, -500, -100, 0, 0, BoxItemStatus.COMPLETED)]
    public void ChestState(bool pass, int queueStart, int queueEnd, int otherStart, int otherEnd, BoxItemStatus state)
    {
        var other = new SkinChestModel { isQueue = true, queueStartTimeSpan = At(otherStart), queueEndTimeSpan = At(otherEnd) };
        var chest = new SkinChestModel { isQueue = queueStart != 0, queueStartTimeSpan = At(queueStart), queueEndTimeSpan = At(queueEnd) };
        SkinBoxLogic.Inst.LogicData.PassEnd = pass ? long.MaxValue : 0;
        SkinBoxLogic.Inst.LogicData.Chests = [chest, other];
        Assert.Equal(state, chest.GetState());
    }

    [Fact]
    public void StoreShowsTheBestPacksFirst()
    {
        var packs = new List<AccountShopGiftPackModel>
        {
            new() { configId = 1, type = 1, limitNum = 1, buyNum = 1 },
            new() { configId = 2, limitNum = 1, buyNum = 1 },
            new() { configId = 3, limitNum = 5, sort = 2 },
            new() { configId = 4, limitNum = 5, sort = 1, spentType = 3 },
            new() { configId = 5, limitNum = 5, sort = 1, spentType = 1 }
        };
        packs.Sort();
        Assert.Equal([5, 4, 3, 2, 1], packs.Select(pack => pack.configId));
    }

    [Fact]
    public void NewPlayerPackPopsUpAsOftenAsAllowedUnlessToldOtherwise()
    {
        var pack = new AccountSigninGiftPackModel { packId = 3, popupNum = 2 };
        pack.Pop();
        Assert.True(pack.CanPop());
        pack.DontPrompt(true);
        Assert.False(pack.CanPop());
        pack.DontPrompt(false);
        pack.Pop();
        Assert.False(pack.CanPop());
    }

    [Fact]
    public void CountriesFollowTheWorldByName()
    {
        var countries = new List<NationalityModel> { Country("Spain"), Country("World"), Country("Egypt") };
        countries.Sort((left, right) => left.CompareTo(right));
        Assert.Equal(["World", "Egypt", "Spain"], countries.Select(country => country.name));
    }

    [Fact]
    public void OrderNamesTheGoodsWithoutSendingThem()
    {
        var order = new PreOrderAddParamModel(new GameHall.Goods { Id = 7, iosId = "coins7", Type = GameHall.GoodsType.Coin });
        var json = JsonSerializer.Serialize(order, Utils.JsonSerializerOptions);
        Assert.Contains("\"productId\":7", json);
        Assert.Contains("\"thirdPartyId\":\"coins7\"", json);
        Assert.DoesNotContain("goods", json);
    }

    [Fact]
    public void ModelsAreWrittenWithTheirFieldsOnly()
    {
        foreach (var type in typeof(VornaSwaggerProtocal).Assembly.GetTypes()
            .Where(type => type is { Namespace: "VornaSwagger", IsClass: true, IsAbstract: false, IsNested: false }))
        {
            var json = JsonSerializer.SerializeToNode(Activator.CreateInstance(type), type, Utils.JsonSerializerOptions)!.AsObject();
            var fields = type.GetFields().Where(field => !field.IsStatic && !field.IsDefined(typeof(System.Text.Json.Serialization.JsonIgnoreAttribute), true));
            Assert.Equal(fields.Select(field => field.Name).Order(), json.Select(member => member.Key).Order());
        }
    }

    static NationalityModel Country(string name) => new() { name = name, languageContent = [new() { languageId = 1, content = name }] };

    static long? At(int seconds) => seconds == 0 ? null : now + seconds;
}
