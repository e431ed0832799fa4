using Vorna;
using Xclient;

namespace ChatRoom;

/// <summary>The round of truth or dare that the room plays.</summary>
public sealed class TruthOrDareData
{
    /// <summary>Null while nobody plays.</summary>
    public readonly BindProperty<TruthDareGameModel> gameModel = new();

    /// <summary>What can be seen: the faces, the cards, or the one that was turned.</summary>
    public readonly BindProperty<TdState> curStep = new();

    /// <summary>Those that may be turned.</summary>
    public IReadOnlyList<TruthDareCardBackModel> cards = [];

    public TruthDareCardFrontModel? flipCard;

    /// <summary>The card that the player has turned himself; −1 for none.</summary>
    public int FlipIndex = -1;

    /// <summary>The faces run.</summary>
    public bool isDrawing;

    /// <summary>The player is being asked whether he plays.</summary>
    public bool isInviteing;

    public const string Question = "truth or dare";

    public string uuid => gameModel.Value?.Uuid ?? "";

    /// <summary>Who has begun the round.</summary>
    public TruthDareGameUser? compere => gameModel.Value?.Owner;

    /// <summary>Who was drawn.</summary>
    public TruthDareGameUser? guest => gameModel.Value?.User;

    public bool IsCompere => compere?.userId == PlayerData.Inst.id;

    public bool IsGuest => guest?.userId == PlayerData.Inst.id;

    /// <summary>Whose faces run: everybody who takes part, and who was drawn in any case.</summary>
    public List<TruthDareGameUser> userList
    {
        get
        {
            var users = RoomLogic.Inst.LogicData.truthDareList.Value!
                .Select(static user => new TruthDareGameUser { userId = user.GetUserId(), Name = user.GetName(), headPhoto = user.GetHeadPhoto(), headStyle = user.GetHeadSkin() }).ToList();
            if (guest != null && !users.Exists(user => user.userId == guest.userId))
                users.Add(guest);
            return users;
        }
    }

    public void Reset()
    {
        (cards, flipCard, FlipIndex, isDrawing) = ([], null, -1, false);
        gameModel.Value = null;
        curStep.ForceValue = TdState.Init;
        if (!isInviteing)
            return;
        isInviteing = false;
        EventManager.Inst.CloseYesAndNoUI.Invoke(Question);
    }
}
