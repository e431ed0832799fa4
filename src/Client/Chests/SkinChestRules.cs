using VornaSwagger;

namespace Vorna;

/// <summary>What can be done with a chest, beside the others of the player.</summary>
public static class SkinChestRules
{
    extension(SkinChestModel chest)
    {
        /// <summary>Neither a film nor diamonds are for the first one, which takes seconds.</summary>
        public bool CanBeHurried => chest.type != NewAccountSkinChestModel.Chest;

        public BoxItemStatus GetState()
        {
            var box = SkinBoxLogic.Inst.LogicData;
            if (!box.IsBuyPass && !chest.startTimeBool && !chest.endTimeBool)
                return BoxItemStatus.EMPTY;
            if (chest.isQueue && chest.GetQueueState() is { } state)
                return state;
            if (box.Chests.Exists(other => other.isQueue && other.startTimeBool && other.GetStartTime() < 0))
                return BoxItemStatus.HIDECANQUEUE;
            return box.Chests.Exists(other => other.startTimeBool && other.endTimeBool && other.GetStartTime() >= 0)
                ? BoxItemStatus.CANQUEUE
                : BoxItemStatus.EMPTY;
        }

        BoxItemStatus? GetQueueState()
        {
            if (chest.endTimeBool && chest.GetLeftTime() < 0)
                return BoxItemStatus.COMPLETED;
            if (chest.startTimeBool && chest.GetStartTime() < 0)
                return BoxItemStatus.QUEUEDD;
            if (!chest.startTimeBool || !chest.endTimeBool)
                return null;
            return chest.GetLeftTime() > 0 ? BoxItemStatus.COUNTINGDOWN
                : chest.GetStartTime() >= 1 ? BoxItemStatus.COMPLETED
                : null;
        }
    }
}
