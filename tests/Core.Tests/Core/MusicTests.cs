using System.Globalization;
using System.Reflection;
using Basic;
using Vorna.Engine;

namespace Vorna.Tests;

public class MusicTests
{
    readonly MusicManager music;
    readonly SoundSource effects, track;

    public MusicTests()
    {
        TestApp.Start();
        music = MusicManager.Inst;
        var sources = music.Node.GetComponents<SoundSource>().ToArray();
        (effects, track) = (sources[0], sources[1]);
    }

    [Fact]
    public void Music_is_silent_until_the_hall_opens_and_then_as_loud_as_it_was_asked_for()
    {
        music.PlayMusic(SoundDefine.HallBg, volume: 0.8f);
        TestApp.Until(() => track.IsPlaying);
        Assert.Equal(0, track.Volume);

        music.UnmuteMusicTemp();
        TestApp.Run(0.6);
        Assert.Equal(0.8f, track.Volume, 0.001f);

        music.MuteMusicTemp();
        music.MuteMusicTemp();
        TestApp.Run(0.6);
        Assert.Equal(0, track.Volume);
        music.UnmuteMusicTemp();
        TestApp.Run(0.6);
        Assert.Equal(0.8f, track.Volume, 0.001f);
    }

    [Fact]
    public void Whoever_goes_in_and_out_of_rooms_quickly_hears_the_music_as_loud_as_before_and_a_game_beside_a_room_leaves_it_muted()
    {
        music.PlayMusic(SoundDefine.HallBg);
        TestApp.Until(() => track.IsPlaying);
        music.UnmuteMusicTemp();
        music.MuteMusicTemp();
        music.UnmuteMusicTemp();
        TestApp.Run(0.2);
        music.MuteMusicTemp();
        TestApp.Run(0.6);
        music.UnmuteMusicTemp();
        TestApp.Run(0.6);
        Assert.Equal(1, track.Volume, 0.001f);

        music.MuteMusicTemp();
        music.PlayMusic(SoundDefine.SlotMachineBGM, volume: 0);
        TestApp.Until(() => music.CurrentBGMName == SoundDefine.SlotMachineBGM);
        music.FadeInMusic(0.2f, 1);
        TestApp.Run(0.6);
        music.CancelMusicFade();
        music.PlayMusic(SoundDefine.HallBg);
        TestApp.Until(() => music.CurrentBGMName == SoundDefine.HallBg);
        Assert.Equal(0, track.Volume);
        music.UnmuteMusicTemp();
        TestApp.Run(0.6);
        Assert.Equal(1, track.Volume, 0.001f);
    }

    [Fact]
    public void Only_the_track_that_was_asked_for_last_plays()
    {
        music.PlayMusic(SoundDefine.HallBg);
        music.PlayMusic(SoundDefine.ChatBg);
        music.PlayMusic("Sound/there_is_no_such_track");
        music.PlayMusic(SoundDefine.VipRoomBg);
        TestApp.Until(() => music.CurrentBGMName == SoundDefine.VipRoomBg);
        TestApp.Await(Task.Delay(300, TestContext.Current.CancellationToken).ContinueWith(_ => 0, TestContext.Current.CancellationToken)); // the slower clips arrive
        Assert.Equal(SoundDefine.VipRoomBg, music.CurrentBGMName);
        Assert.True(track.IsPlaying);
    }

    [Fact]
    public void A_track_that_is_asked_for_twice_begins_once()
    {
        music.PlayMusic(SoundDefine.HallBg);
        music.PlayMusic(SoundDefine.HallBg);
        TestApp.Until(() => track.IsPlaying);
        var begun = Clock.RealTime - track.Position;
        TestApp.Await(Task.Delay(300, TestContext.Current.CancellationToken).ContinueWith(_ => 0, TestContext.Current.CancellationToken)); // the other clip arrives
        Assert.Equal(Clock.RealTime - begun, track.Position, 0.01);
    }

    [Fact]
    public void Switches_mute_without_stopping_and_are_kept()
    {
        music.PlayMusic(SoundDefine.HallBg);
        TestApp.Until(() => track.IsPlaying);
        music.MusicSwitch = false;
        music.SoundSwitch = false;
        Assert.True(track is { Mute: true, IsPlaying: true } && effects.Mute);
        Assert.Equal((1, 1), (PlayerPrefs.GetInt("MusicDown"), PlayerPrefs.GetInt("SoundDown")));

        EventManager.Invoke(EventEnum.AdVideoStart);
        EventManager.Invoke(EventEnum.AdClose);
        Assert.True(track.Mute);
        music.MusicSwitch = true;
        Assert.False(track.Mute);
    }

    [Fact]
    public void A_pause_holds_the_music()
    {
        music.PlayMusic(SoundDefine.HallBg);
        TestApp.Until(() => track.IsPlaying);
        EventManager.Inst.onApplicationPause.Invoke();
        Assert.False(track.IsPlaying);
        EventManager.Inst.onApplicationResume.Invoke(3);
        Assert.True(track.IsPlaying);
    }

    [Fact]
    public void With_other_headphones_the_track_goes_on_as_loud_as_before_and_a_stopped_one_stays_silent()
    {
        music.UnmuteMusicTemp();
        TestApp.Run(0.6);
        music.PlayMusic(SoundDefine.HallBg, volume: 0.4f);
        TestApp.Until(() => track.IsPlaying);
        var before = track.Clip;
        Mixer.DeviceChanged.Invoke();
        TestApp.Until(() => track.IsPlaying && track.Clip != before);
        Assert.Equal(0.4f, track.Volume, 0.001f);

        music.StopPlayMusic();
        Mixer.DeviceChanged.Invoke();
        TestApp.Run(1.5);
        Assert.False(track.IsPlaying);
    }

    [Fact]
    public void A_sound_that_is_asked_for_twice_in_a_moment_is_heard_once()
    {
        Load(SoundDefine.DiceRoll);
        music.PlaySoundClip(SoundDefine.DiceRoll);
        music.PlaySoundClip(SoundDefine.DiceRoll);
        Assert.Equal(1, Life.Sounds);
        TestApp.Run(0.1);
        music.PlaySoundClip(SoundDefine.DiceRoll);
        Assert.Equal(2, Life.Sounds);
    }

    [Fact]
    public void What_is_stopped_before_it_was_read_is_not_heard_later()
    {
        var path = AssetLoader.FindSound(SoundDefine.SlotMachineRoll, AudioType.Mp3)!;
        EffectPlayer.Inst.Play(1, path, 1, loop: true);
        EffectPlayer.Inst.Stop(1);
        var isRead = false;
        AssetLoader.LoadAudioClipByPath(path, _ => isRead = true);
        TestApp.Until(() => isRead);
        TestApp.Run(0.1);
        Assert.DoesNotContain(EffectPlayer.Inst.Node.GetComponents<SoundSource>(), static sound => sound.IsPlaying);
    }

    [Fact]
    public void Every_sound_of_the_table_is_there_and_equally_loud()
    {
        var names = typeof(SoundDefine).GetFields(BindingFlags.Public | BindingFlags.Static).Select(field => (string)field.GetValue(null)!)
            .Where(name => name.StartsWith("Sound/") && name[^1] is not ('/' or '_' or '}') && name != SoundDefine.BINGO_PRE)
            .Select(name => string.Format(CultureInfo.InvariantCulture, name, LanguageManager.Inst.LangID));
        foreach (var name in names)
        {
            var clip = Load(name);
            var isMusic = clip.Seconds > 10;
            Assert.InRange(Loudest(clip), isMusic ? 0.15f : 0.2f, isMusic ? 0.45f : 0.9f);
            Assert.True(isMusic || clip.Seconds < 3.2f, name);
        }
    }

    [Fact]
    public void Every_word_that_is_spoken_is_heard_in_every_language()
    {
        string[] cards = ["ready_go", "start_game", "show_card", "big_winner", "super_winner", "lucky_star"];
        var words = Enumerable.Range(1, 4).SelectMany(language => Enumerable.Range(1, 75).Select(number => $"Sound/bingo/{language}/{number}")
            .Concat(cards.Select(call => string.Format(CultureInfo.InvariantCulture, SoundDefine.GamblingVoicePre, language, call))));
        Assert.DoesNotContain(words, static word => Loudest(Load(word)) < 0.2f);
    }

    static SoundClip Load(string name)
    {
        SoundClip? clip = null;
        AssetLoader.LoadAudioClip(name, loaded => clip = loaded, AudioType.WAV);
        TestApp.Until(() => clip != null);
        return clip!;
    }

    static float Loudest(SoundClip clip)
    {
        var samples = new float[clip.Frames * clip.Channels];
        clip.Read(0, samples);
        return samples.Max(Math.Abs);
    }
}
