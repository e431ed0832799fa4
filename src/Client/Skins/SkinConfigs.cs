using VornaSwagger;

namespace Vorna;

/// <summary>What the server says about all skins, by their id.</summary>
public sealed class SkinConfigs : TimelyData<Dictionary<int, SkinInfoModel>>
{
    public override int RequestRate => 300;

    public bool ContainsKey(int id) => Value?.ContainsKey(id) == true;

    public SkinInfoModel? GetValue(int id) => Value?.GetValueOrDefault(id);

    public void UpdateList(IEnumerable<SkinInfoModel> models)
    {
        var known = Value ?? [];
        foreach (var model in models)
            known[model.id] = model;
        Value = known;
    }
}
