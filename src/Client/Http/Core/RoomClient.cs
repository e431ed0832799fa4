using System.Diagnostics;
using System.Globalization;
using System.Security.Cryptography;
using ChatRoom;
using Gateway;
using Vorna.Engine;
using Vorna.Promise;
using Web;

namespace Vorna;

/// <summary>Carries one call of the room API from the request message to the reply message.</summary>
[StackTraceHidden]
public static class RoomClient
{
    /// <param name="isForAnywhere">The answer also reaches whoever has left the room that the request names: it is about his purse, his things or another window.</param>
    public static Promise<T2> CreatePromise<T1, T2>(T1 data, string url, string protocal, bool isForAnywhere = false) where T1 : class where T2 : class
    {
        Wiring.Asks(protocal);
        var isOver = isForAnywhere ? null : AskedRoom<T1>.VisitOf(data);
        var answer = new Promise<T2>((resolve, reject) => ApiPost<T1, T2>(data, url, protocal, resolve, text => reject(new Exception(text)), isOver));
        answer.Until(isOver);
        return answer;
    }

    /// <param name="isOver">Says whether nobody wants the answer any more.</param>
    /// <param name="older">An answer that was outdated, for the news in it.</param>
    static void ApiPost<T1, T2>(T1 data, string url, string protocal, Action<T2> success, Action<string> fail, Func<bool>? isOver, T2? older = null) where T1 : class where T2 : class
    {
        var lost = NoConnection.Tells(Fail);
        var player = PlayerData.Inst.id;
        KnownChanges.InTurn(protocal, () =>
        {
            var isOutdated = KnownChanges.Begin(protocal);
            RoomHttpRequest.Inst.StartRequestScrect(url + protocal, data, (reply, aes) =>
            {
                if (App.IsQuitting)
                    return;
                var isOld = isOutdated();
                if (IsForNobody())
                    fail(VornaSwaggerClient.TakenOver);
                else if (isOld)
                    ApiPost(data, url, protocal, success, fail, isOver, NewsOf(reply, aes));
                else
                    Take(reply, aes);
            }, error =>
            {
                isOutdated();
                if (IsForNobody())
                    fail(VornaSwaggerClient.TakenOver);
                else
                    lost(error);
            });
        });

        bool IsForNobody() => PlayerData.Inst.HasFollowed(player) || isOver?.Invoke() == true;

        void Take(byte[] reply, string aes)
        {
            _ = Messages.TryDecode<MsgResponse>(reply, out var response);
            var code = response?.Code ?? 0;
            if (code != RoomResultCode.Success)
            {
                ReportCode(code);
                Fail(code.ToString(CultureInfo.InvariantCulture));
            }
            else if (TryOpenWithNews(response!, aes, out var message))
            {
                Guard.Run($"{protocal} answered", success, message);
                EventManager.Invoke(protocal, message);
            }
            else
            {
                Debuger.LogError($"{protocal}: the reply does not decrypt");
                Fail("-1");
            }
        }

        T2? NewsOf(byte[] reply, string aes) =>
            typeof(T2).IsAssignableTo(typeof(ITellsOnce)) && Messages.TryDecode<MsgResponse>(reply, out var response) && TryOpenWithNews(response, aes, out var message) ? message : older;

        bool TryOpenWithNews(MsgResponse response, string aes, out T2 message)
        {
            if (!TryOpen(response.Msg, aes, out message))
                return false;
            if (older != null)
                (message as ITellsOnce)?.TakeNews(older);
            return true;
        }

        void Fail(string text)
        {
            fail(text);
            EventManager.Invoke(protocal + "Error", text);
        }
    }

    static bool TryOpen<T>(byte[]? sealedMessage, string aes, out T message) where T : class
    {
        message = null!;
        try
        {
            return Messages.TryDecode(EncryptionHelper.AESDecrypt(sealedMessage ?? [], aes, RoomDefine.AESIV), out message!);
        }
        catch (CryptographicException)
        {
            return false;
        }
    }

    static void ReportCode(int code)
    {
        RoomToast.ShowRoomHttpError(code);
        if (code == RoomResultCode.LoginNeeded)
            UIHelper.CROperateRejected(code);
        else if (code == RoomResultCode.BroadcastTooSoon)
            UIHelper.ToastStr(TextFormat.Fill(LocalizationManager.GetLocalizationToastData("broadcast_cd"), 10), "");
    }
}
