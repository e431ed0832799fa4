using System.Globalization;
using Vorna;
using Vorna.Engine;
using VornaRoom.Net.Message.Handle;
using Xclient;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace ChatRoom;

/// <summary>A red pack: it opens for everybody at the same moment, and whoever is quick gets a part of it.</summary>
public sealed class UIRedPack : PopupUIBase
{
    /// <summary>When the opening pack shows the coins, when they go again and how quickly, and when the pack has gone.</summary>
    const float NumberFrom = 0.98f, NumberUntil = 2.14f, NumberGoes = 0.14f, Opening = 2.6f;

    const int Waiting = 0, Ready = 1;

    [Bind] readonly Button btn_open = null!;
    [Bind] readonly Button btn_send = null!;
    [Bind("btn_send/Label/Text")] readonly Text sendText = null!;
    [Bind] readonly Button btn_details = null!;
    [Bind] readonly Button btn_details2 = null!;
    [Bind] readonly CountDownTimer timer = null!;
    [Bind] readonly Text text_total = null!;
    [Bind("sum/text_num")] readonly Text text_num = null!;
    [Bind] readonly Text text_sender = null!;
    [Bind] readonly HeadInfo head_info = null!;
    [Bind] readonly ActiveSceneNodeByIndex redPackState = null!;
    [Bind] readonly Node Closed = null!;
    [Bind] readonly Node OpenDetails = null!;
    [Bind] readonly Node ContentDetails = null!;
    [Bind] readonly Node Empty = null!;
    [Bind("Empty/why")] readonly Text why = null!;
    [Bind("Empty/next")] readonly Text next = null!;
    [Bind] readonly List view = null!;
    [Bind] readonly Node front = null!;
    [Bind] readonly SimpleVideoPlayer film = null!;
    [Bind] readonly Text filmNumber = null!;

    RedPackModel? current_red_pack_model;
    List<RedPackUnpackUserRecord> records = [];

    /// <summary>He has tapped before the server's clock had come so far.</summary>
    bool isEarly;

    /// <summary>He has his part, and sees the pack closed until its film begins.</summary>
    bool opens;

    protected override void InitComponent()
    {
        Bind(btn_open, () => RedPackLogic.UnpackRedPack(current_red_pack_model));
        Bind(btn_details, AskForDetails);
        Bind(btn_details2, AskForDetails);
        Bind(btn_send, Thank);
        timer.OnTimerOverEvent = () => redPackState.Show(Ready);
        view.Rows(() => records, static record => record, static (ListItem row, RedPackUnpackUserRecord record, int index) =>
        {
            row.Node.Find("background")!.SetActive(index % 2 == 0);
            row.Node.Find("text_name")!.GetComponent<EmojiText.EmojiText>()!.OptimizeName(record.Name ?? "", 16, maxWidth: 330);
            row.Node.Find("text_num")!.GetComponent<Text>()!.Content = record.Score.ToString("N0", CultureInfo.InvariantCulture);
        });
    }

    public override void Display()
    {
        base.Display();
        current_red_pack_model = RedPackLogic.Inst.LogicData.Get();
        records = [];
        (isEarly, opens) = (false, false);
        view.Refresh();
        btn_send.Interactable = true;
        sendText.Content = LocalizationManager.GetLocalizationData("red_pack_thanks");
        filmNumber.Node.SetActive(false);
        front.KillTweens(complete: true);
        front.SetActive(false);
        Redraw();
        WindowMotion.Show(front, true);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Hear<UnpackRedPackRes>(Pck.RoomRpUnpack, OnUnpack);
        Hear<ShowRedPackDetailsRes>(Pck.RoomRpShowDetails, OnDetails);
        Hear<NotifyRedPackActive>(Pck.RoomRpNotifyActive, _ => Begin());
        Hear<NotifyRedPackView>(Pck.RoomRpNotifyView, _ => LookAgain());
    }

    /// <summary>What he has tried is over for him, however he leaves.</summary>
    protected override void RemoveEvents()
    {
        film.Clear();
        RedPackLogic.Inst.RemoveUnpackRedPack();
    }

    void Begin()
    {
        redPackState.Show(Ready);
        if (isEarly)
            RedPackLogic.UnpackRedPack(current_red_pack_model);
        isEarly = false;
    }

    /// <summary>The others have emptied the pack, or the line was broken and it opens anew. Who got something of an empty one can still be read.</summary>
    void LookAgain()
    {
        if (!WindowMotion.IsShown(Closed) || opens)
            return;
        if (RedPackLogic.Inst.LogicData.Get() is { } next)
        {
            current_red_pack_model = next;
            Redraw();
        }
        else
            ShowEmpty();
    }

    void Redraw()
    {
        if (current_red_pack_model is not { } pack)
        {
            ShowEmpty();
            return;
        }
        Show(Closed);
        text_total.Content = pack.Total.ToString("N0", CultureInfo.InvariantCulture);
        text_sender.Content = Text.Literal(KestroHelper.OptimizeName(pack.User.Name, 16));
        head_info.Show(new ClientUserTinyModel(pack.User));
        var left = pack.elapsedAt - TimeHelper.ServerSeconds;
        if (pack.State == RedPackState.Waiting && left < 1)
            pack.State = RedPackState.Running;
        redPackState.Show(pack.State == RedPackState.Waiting ? Waiting : Ready);
        if (pack.State == RedPackState.Waiting)
            timer.Play(left);
    }

    /// <summary>What stands on the pack gives way to what comes next, unless nobody sees the pack yet.</summary>
    void Show(Node face)
    {
        foreach (var each in (ReadOnlySpan<Node>)[Closed, OpenDetails, ContentDetails, Empty])
        {
            if (WindowMotion.IsShown(front))
            {
                WindowMotion.Show(each, each == face);
                continue;
            }
            each.KillTweens(complete: true);
            each.SetActive(each == face);
        }
    }

    /// <param name="hadEnough">The pack is not empty, but he has opened as many as one may in a day.</param>
    void ShowEmpty(bool hadEnough = false)
    {
        (why.Key, next.Key) = hadEnough ? ("red_pack_enough", "red_pack_tomorrow") : ("red_pack_empty", "red_pack_next");
        Show(Empty);
    }

    /// <summary>The first answer holds: whoever has tapped again meanwhile has his part all the same.</summary>
    void OnUnpack(UnpackRedPackRes reply)
    {
        if (!WindowMotion.IsShown(Closed) || opens)
            return;
        if (reply.Code == (int)Code.Succ)
            Open(reply.Coin);
        else if (reply.Code is RoomRedPackHandler.Expired or RoomRedPackHandler.Empty or RoomRedPackHandler.AlreadyOpened or RoomRedPackHandler.EnoughToday)
            ShowEmpty(reply.Code == RoomRedPackHandler.EnoughToday);
        else
            isEarly |= reply.Code == RoomRedPackHandler.StillClosed;
    }

    void Open(int coins)
    {
        text_num.Content = coins.ToString("N0", CultureInfo.InvariantCulture);
        filmNumber.Content = "+" + coins.ToString("N0", CultureInfo.InvariantCulture);
        opens = true;
        film.VideoEvent = (kind, _) =>
        {
            if (kind == VideoEventType.FinishedPlaying)
                return;
            if (kind == VideoEventType.Started)
                ShowWithFilm();
            else
                ShowPart();
        };
        film.OnOpenVideoFile("Effects/red-pack");
    }

    /// <summary>The film begins with the same pack: what lies round it fades away.</summary>
    void ShowWithFilm()
    {
        WindowMotion.Show(front, false);
        AfterIfSeen(NumberFrom, () =>
        {
            MusicManager.Inst.PlaySoundCleverly(SoundDefine.rewards);
            filmNumber.Node.SetActive(true);
            filmNumber.Node.Scale = default;
            filmNumber.Node.ScaleTo(1, 0.3f).With(Eases.OutBack);
        });
        AfterIfSeen(NumberUntil, () => filmNumber.Node.ScaleTo(0, NumberGoes).With(Eases.InQuad).Then(() => filmNumber.Node.SetActive(false)));
        AfterIfSeen(Opening, () =>
        {
            ShowPart();
            front.Scale = default;
            front.ScaleTo(1, 0.3f).With(Eases.OutBack);
        });
    }

    void ShowPart()
    {
        Show(OpenDetails);
        // Whoever is quick still taps there to open it, and would thank before everybody.
        Surprise.Note(OpenDetails, isOther: true);
        WindowMotion.Show(front, true);
    }

    void AskForDetails() => RedPackLogic.ShowRedPackDetails(current_red_pack_model);

    void OnDetails(ShowRedPackDetailsRes reply)
    {
        if (reply.Code == RoomRedPackHandler.Expired)
        {
            UIHelper.Toast("red_pack_expire");
            OnCloseBtnDown();
        }
        else if (reply.Code == (int)Code.Succ && reply.Uuid == current_red_pack_model?.Uuid)
        {
            records = reply.Records;
            Show(ContentDetails);
            view.Refresh(fromTop: true);
        }
    }

    void Thank()
    {
        RedPackLogic.SendRedPackThanksNote(current_red_pack_model);
        btn_send.Interactable = false;
        sendText.Content = LocalizationManager.GetLocalizationData("sent2");
    }
}
