using VornaSwagger;

namespace Vorna;

// Undos for films.
public sealed partial class PlazaHttpRequest
{
    public void AccountAdUndo() => VornaSwaggerApi.AccountAdUndo().Then(static undos =>
    {
        if (undos != null)
            EventManager.Inst.OnUndoAdStatues.Invoke(undos, true);
    }).Catch(TellNoNet);

    public void AddAdUndo(string uuid) => VornaSwaggerApi.AddAdUndo(new() { uuId = uuid }).Then(static undos =>
    {
        if (undos != null)
            EventManager.Inst.OnUndoAdStatues.Invoke(undos, false);
    }).Catch(TellNoNet);
}
