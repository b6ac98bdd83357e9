/*
 * Runs a realm whose wolf has an unknown skill or none at all, and checks that a player can still
 * join, see it move and stay unharmed.
 */
using Proto;

namespace Server.Tests;

/// <summary>A server that runs with tables that their author has not finished.</summary>
public class TableMistakeTests
{
    [TestCase("skills = { 392 },")]
    [TestCase("")]
    public void A_monster_whose_skill_is_missing_keeps_nobody_from_playing(string skills)
    {
        using var realm = new TestRealm("monsters = { { id = 3002, x = 3, z = 0, r = 3 } }");
        var table = File.ReadAllText(realm.Table("tb_monster"));
        // The text must match the table to the letter, or nothing is replaced. Kill comes after
        // the writing, and the player joins only then.
        File.WriteAllText(realm.Table("tb_monster"), table.Replace("skills = { 303, 302 },", skills));
        realm.Kill();
        using var anna = realm.Join("Anna");
        var wolf = anna.Hear<Proto80400111>().ai_id;
        // Nobody arrives where a wolf sees him.
        anna.Walk((-300, 0));
        Assert.That(anna.TryHear<Proto80400105>(walk => walk.mover_id == wolf), Is.Not.Null, "it comes near, or strolls about");
        Assert.That(anna.TryHear<Proto80400202>(change => change.fighter_id == anna.Id && change.fight_info is { type: 1 }, seconds: 10), Is.Null, "it can't harm her");
    }
}
