#pragma once

// The properties of a hero.
enum Tuvo_Role_Property {
	Tuvo_Role_Property_Power,
	Tuvo_Role_Property_Agile,
	Tuvo_Role_Property_Intelligence,
	Tuvo_Role_Property_Hp,
	Tuvo_Role_Property_Damage,
	Tuvo_Role_Property_MagicDamage,
	Tuvo_Role_Property_Armor,
	Tuvo_Role_Property_MagicArmor,
	Tuvo_Role_Property_IgnoreArmor,
	Tuvo_Role_Property_IgnoreMagicArmor,
	Tuvo_Role_Property_Dodge,
	Tuvo_Role_Property_Crit,
	Tuvo_Role_Property_LifeBack,
	// These are in units of 0.01 %.
	Tuvo_Role_Property_Hp_Percentage,
	Tuvo_Role_Property_Damage_Percentage,
	Tuvo_Role_Property_Magic_Percentage,
	Tuvo_Role_Property_Armor_Percentage,
	Tuvo_Role_Property_MagicArmor_Percentage,
	Tuvo_Role_Property_Max,
};
