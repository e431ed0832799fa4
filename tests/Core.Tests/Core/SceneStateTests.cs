using Vorna.Engine;

namespace Vorna.Tests;

public class SceneStateTests
{
    readonly TemporaryFolder assets = new();

    public SceneStateTests()
    {
        App.Restart();
        Clock.MoveByHand();
        Templates.Root = assets.Path;
        assets.Write("Resources/ManagerConfig/ManagerConfig.json", """
            {"dynamicsManager":[
              {"type":"LUDO","CommpomentsName":["FirstManager"]},
              {"type":"LUDO","CommpomentsName":["SecondManager","NoSuchManager","FirstManager"]},
              {"type":"MAIN","CommpomentsName":["FirstManager"]}]}
            """);
        FirstScene.Build();
        Loom.Initialize();
    }

    static IEnumerable<string> Managers => Scene.Find("DynamicManager")!.Children.Select(node => node.Name);

    [Fact]
    public void Each_scene_has_its_own_managers_from_its_last_entry()
    {
        var loaded = new List<SceneStateType>();
        SceneLoadManager.sceneLoaded = loaded.Add;
        SceneLoader.Inst.LoadLoginState();
        SceneLoadManager.LoadScene(SceneStateType.LUDO);
        Assert.Equal(["SecondManager", "FirstManager"], Managers);

        SceneLoadManager.LoadScene(SceneStateType.MAIN);
        Assert.Equal(["SecondManager", "FirstManager", "FirstManager"], Managers);
        Scene.Current.Step();
        Assert.Equal(["FirstManager"], Managers);
        Assert.Equal([SceneStateType.LOGIN, SceneStateType.LUDO, SceneStateType.MAIN], loaded);
    }

    [Fact]
    public void A_scene_that_does_not_exist_is_refused()
    {
        SceneLoader.Inst.LoadLoginState();
        SceneLoadManager.LoadScene(SceneStateType.DOMINO);
        Scene.Current.Step();
        Assert.Equal(SceneStateType.LOGIN, SceneLoader.Inst.GetSceneName());
    }

    [Fact]
    public void The_last_game_is_kept_for_each_player()
    {
        Assert.Equal(GameID.LUDO, SceneLoader.GetPlazaName());
        SceneLoader.SetPlazaName(GameID.BINGO, save: false);
        Assert.Equal(GameID.BINGO, SceneLoader.GetPlazaName());
        Assert.False(PlayerPrefs.HasKey("pPlazaNamePre0"));
        SceneLoader.SavePlazaName();
        Assert.Equal(20000, PlayerPrefs.GetInt("pPlazaNamePre0"));
    }
}

public sealed class FirstManager : Component;

public sealed class SecondManager : Component;
