using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Lets the player choose a square of a picture: dragging moves it, the wheel and the slider size it, a button turns it.</summary>
public sealed class ImageCropper : BaseBehaviour, IDrag, IWheel
{
    const float WheelStep = 0.1f;

    [Bind] readonly Node area = null!;
    [Bind] readonly RawImage picture = null!;
    [Bind] readonly Slider zoom = null!;
    [Bind] readonly Button turn = null!;
    [Bind] readonly Button back = null!;
    [Bind] readonly Button cancel = null!;
    [Bind] readonly Button confirm = null!;

    Vector2 target;
    Action<CropInfo?>? done;

    /// <summary>Shows a picture above everything else. Null comes back when the player changes his mind.</summary>
    public static ImageCropper Show(Texture texture, Vector2 target, Action<CropInfo?> done)
    {
        var cropper = Templates.Create("Blueprints/UI/Tool/ImageCropper", Scene.Find("UICanvas"))!.GetComponent<ImageCropper>()!;
        (cropper.target, cropper.done) = (target, done);
        cropper.Fit(texture);
        return cropper;
    }

    protected override void OnCreated()
    {
        zoom.onChanged.Add(_ => Place(picture.Node.AnchoredPosition));
        turn.onClick.Add(Turn);
        back.onClick.Add(() => Close(null));
        cancel.onClick.Add(() => Close(null));
        confirm.onClick.Add(() => Close(Selection));
        Hear(EventEnum.INPUT_ESC, () => Close(null));
    }

    protected override void OnDestroyed() => Finish(null);

    /// <summary>At its smallest the picture just fills the square.</summary>
    void Fit(Texture texture)
    {
        picture.Texture = texture;
        var size = new Vector2(texture.Width, texture.Height);
        picture.Node.Size = size * (area.Size.X / Math.Min(size.X, size.Y));
        Place(Vector2.Zero);
    }

    void Turn()
    {
        picture.Node.Angle = (picture.Node.Angle + 270) % 360;
        var (x, y) = (picture.Node.AnchoredPosition.X, picture.Node.AnchoredPosition.Y);
        Place(new Vector2(y, -x));
    }

    public void OnDrag(PointerEvent pointer) => Place(picture.Node.AnchoredPosition + pointer.Delta);

    public void OnWheel(PointerEvent pointer) => zoom.Value = Math.Clamp(zoom.Value * (1 + pointer.Wheel.Y * WheelStep), zoom.Min, zoom.Max);

    /// <summary>The square is never left empty.</summary>
    void Place(Vector2 position)
    {
        var node = picture.Node;
        node.Scale = new Vector2(zoom.Value);
        var size = node.Angle % 180 == 0 ? node.Size : new Vector2(node.Size.Y, node.Size.X);
        var room = Vector2.Max(Vector2.Zero, (size * zoom.Value - area.Size) / 2);
        node.AnchoredPosition = Vector2.Clamp(position, -room, room);
    }

    CropInfo Selection => new(
        picture.Node.Angle, picture.Node.Size / 2 - picture.Node.AnchoredPosition - area.Size / 2, area.Size, picture.Node.Size, target, zoom.Value);

    void Close(CropInfo? selection)
    {
        Finish(selection);
        Node.Destroy();
    }

    void Finish(CropInfo? selection)
    {
        var told = done;
        done = null;
        told?.Invoke(selection);
    }
}
