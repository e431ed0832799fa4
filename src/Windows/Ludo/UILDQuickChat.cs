using Vorna.Engine;

namespace Vorna;

/// <summary>Phrases and faces that go to the whole table with one tap.</summary>
public class UILDQuickChat : PanelUIBase
{
    [Bind] readonly Node nodeText = null!;

    protected virtual string[] Phrases => LudoDefine.chatWords;

    protected override void InitComponent() => nodeText.AddChildsMtp(nodeText[0], Phrases, static (item, phrase, _) => item.GetComponent<ChatItem>()!.SetBasicInfo(phrase), 1);

    protected override void RegisterEvents() => Hear(FastItemBase.Sent, OnCloseBtnDown);

    protected override void RemoveEvents() => EventManager.Invoke(EventEnum.PelmarEmojiClose);
}
