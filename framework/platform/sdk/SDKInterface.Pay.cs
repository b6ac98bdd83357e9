using System.Globalization;
using Engine;

namespace Client;

/// <summary>Payment goes through the platform's service alone: the client asks for it and hears nothing back. No line of it is logged but the goods.</summary>
public sealed partial class SDKInterface
{
    private const int PayTypePriority = 300;

    public void Pay(int goldNum, float money, int vipLv, int waresid, int payType, int confId, int moneyType, string goodsName, string googleId)
    {
        Log.Info($"Android default pay: {goodsName}");
        // Stores abroad have fixed prices in dollars beside the whole amount of the local money.
        var isAbroad = UtilObject.ToInt32(GameData.getInstance().GetLocalValue(GameData.key_language)) == (int)GlobalPath.LANGUAGE.HW;
        var dollar = isAbroad && Tables.Get("dollar") is DollarConfigData prices
            ? prices.list.Where(price => price.google_buy_id == googleId).Select(static price => price.money2).FirstOrDefault()
            : null;
        object amount = isAbroad ? (object)(int)money : money;
        var role = Session.Role();

        var form = new Dictionary<string, object?>
        {
            ["goodsName"] = goodsName,
            ["getOrderId"] = 1,
            ["package"] = SDKPlatform.ChannelID,
            ["role_id"] = role.Id,
            ["money_type"] = moneyType,
            ["account"] = ServerConfig.userID,
            ["conf_id"] = confId,
            ["role_level"] = role.Level,
            ["imei"] = ServerConfig.IMEI ?? "",
            ["idfa"] = ServerConfig.IDFA ?? "",
            ["mac"] = SDKInfo.MACAddress,
            ["googleId"] = googleId,
            ["money"] = amount,
        };
        var payment = new Dictionary<string, object?>
        {
            ["customInfo"] = $"{ServerConfig.sign}|{ServerConfig.market}",
            ["payType"] = payType,
            ["googleId"] = googleId,
            ["goodsName"] = goodsName,
            ["waresid"] = waresid,
            ["orderId"] = string.Create(CultureInfo.InvariantCulture, $"{SDKPlatform.ChannelID}{role.Id}{Utils.getMs()}"),
            ["money"] = amount,
        };
        if (dollar != null)
            form["dollar"] = dollar;
        if (isAbroad)
            payment["dollar"] = dollar ?? "";
        GetOrderId("", form, JsonUtil.dictionaryToJson(payment));
    }

    public void Pay(string param) => CallSDKInterface("Pay", param);

    /// <summary>Where a service that numbers the orders would be asked. There is none: the order's number is our own, and payment goes on at once.</summary>
    public void GetOrderId(string url, Dictionary<string, object?> formData, object? param) => loadServerComplete(JsonUtil.dictionaryToJson(formData), param);

    public void GetOrderId(string url, string tokenstr, object? param) => loadServerComplete(tokenstr, param);

    public void loadServerComplete(string? str, object? param)
    {
        if (string.IsNullOrEmpty(str))
            Log.Error("request OrderId error 2:");
        else
            CallSDKInterface("Pay", param as string);
    }

    /// <summary>Asks a web address for the way to pay, and pays by it.</summary>
    public void GetPayType(string url, string info) =>
        LoadManager.getInstance().LoadJson(url, OnPayType, info, null, null, PayTypePriority, 0, 3);

    private static void OnPayType(LoadRequest request, object? info)
    {
        const string Owner = "pay";
        var answer = LoadManager.getInstance().getResource(request, Owner);
        if (answer is JsonLoadParam { jsonObj: { } way })
            CallSDKInterface("Pay", $"{JsonUtil.TextOf(way["status"])} {info}");
        LoadManager.getInstance().returnResource(answer, Owner, true);
    }
}
